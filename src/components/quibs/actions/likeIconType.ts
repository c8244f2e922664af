export const LikeIcon = {
  Standard: 'standard',
  GN: 'gn',
  GA: 'ga',
  NounGlasses: 'noun-glasses',
  RM: 'rm',
  WOWOW: 'wowow',
  RainbowWallet: 'rainbow-wallet',
  Degen: 'degen',
  FM: 'fm',
  GM: 'gm',
} as const;

export type LikeIcon = (typeof LikeIcon)[keyof typeof LikeIcon];

const iconOfText = new Map<string, LikeIcon>([
  ['gm', LikeIcon.GM],
  ['gn', LikeIcon.GN],
  ['ga', LikeIcon.GA],
  ['rm', LikeIcon.RM],
  ['fm', LikeIcon.FM],
  ['wowow', LikeIcon.WOWOW],
  ['⌐◨-◨', LikeIcon.NounGlasses],
  ['🌈', LikeIcon.RainbowWallet],
  ['🎩', LikeIcon.Degen],
]);

/** A quib that is just a greeting uses it as its like icon; all others use the heart. */
export const likeIconType = (text: string): LikeIcon =>
  iconOfText.get(
    text
      .trim()
      .toLowerCase()
      .replace(/[.!]+$/, ''),
  ) ?? LikeIcon.Standard;
