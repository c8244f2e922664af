import { type Colors, type ColorToken, darkColors, lightColors } from './colors';

const luminance = (color: string) => {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(start => {
    const channel = Number.parseInt(color.slice(start, start + 2), 16) / 255;
    return channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
};

const contrast = (one: string, other: string) => {
  const [darker = 0, lighter = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (lighter + 0.05) / (darker + 0.05);
};

const texts: ColorToken[] = [
  'textDefault',
  'textMuted',
  'textFaint',
  'textLink',
  'textAction',
  'textDanger',
  'textSuccess',
  'textWarn',
  'textYellow',
  'textRequib',
  'feedMuted',
];
const surfaces: ColorToken[] = [
  'bgAppStart',
  'bgAppEnd',
  'bgElevated',
  'bgInputElevated',
  'bgFaint',
  'bgMuted',
  'bgHover',
  'bgSheet',
  'bgQuibHighlight',
];
const pairs: [ColorToken, ColorToken][] = [
  ...texts.flatMap(text => surfaces.map((surface): [ColorToken, ColorToken] => [text, surface])),
  ['textLight', 'actionPrimary'],
  ['textLight', 'actionDanger'],
  ['textLight', 'toastDefault'],
  ['textLight', 'toastSuccess'],
  ['textFaint', 'bgDirectQuibEmbed'],
  ['textFaint', 'bgSelfDirectQuibEmbed'],
  ['textDanger', 'bgLightRed'],
  ['textSuccess', 'bgLightGreen'],
  ['textWarn', 'bgLightYellow'],
  ['textLinkFigma', 'bgLightPurple'],
  ['textDefault', 'actionSecondary'],
];

test.each<[string, Colors]>([
  ['light', lightColors],
  ['dark', darkColors],
])('text in the %s theme has enough contrast with its background', (_, colors) => {
  const tooFaint = pairs
    .map(([text, surface]) => ({ text, surface, ratio: contrast(colors[text], colors[surface]) }))
    .filter(({ ratio }) => ratio < 4.5);
  expect(tooFaint).toEqual([]);
});
