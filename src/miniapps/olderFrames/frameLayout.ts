import type { FrameButton, FrameScaffold, VellomireFrame } from '@/api/records/QuibEmbeds';
import { webOrigin } from '@/settings';
import { hostnameOf, originOf } from '@/utilities/hostOf';

/** Frames come in two shapes; any other number would let a stranger size the row. */
export const frameAspectRatio = ({ imageAspectRatio }: VellomireFrame) =>
  Number.parseFloat(String(imageAspectRatio)) === 1 ? 1 : 1.91;

/** "" for a URL without a host. */
export const frameDomainOf = (url: string | undefined) => hostnameOf(url).replace(/^www\./, '');

export const isOwnUrl = (url: string | undefined): url is string =>
  !!url && originOf(url) === originOf(webOrigin);

export const slimLabel = ({ buttons }: VellomireFrame) => {
  const title = buttons?.length === 1 && buttons[0]?.title;
  return title && title.length < 12 ? title : 'View';
};

export type ButtonPlan = {
  button: FrameButton;
  scaffold?: FrameScaffold;
  glyph?: 'zint' | 'zap' | 'link-external';
  width: '100%' | '48.5%';
  isComposerActionDeepLink: boolean;
};

const glyphOf = ({ type, target }: FrameButton, scaffold?: FrameScaffold): ButtonPlan['glyph'] => {
  if (scaffold) return scaffold.type === 'mint' ? 'zint' : 'zap';
  const leavesApp =
    type === 'link' ? !isOwnUrl(target) : type === 'post_redirect' || type === 'mint' || type === 'tx';
  return leavesApp ? 'link-external' : undefined;
};

const opensComposerAction = ({ type, target }: FrameButton) =>
  type === 'link' && isOwnUrl(target) && new URL(target).pathname.startsWith('/~/composer-action');

export const planButtons = ({ buttons = [], scaffolds = [] }: VellomireFrame): ButtonPlan[] =>
  buttons.map((button, position) => {
    const scaffold = scaffolds.find(
      ({ type, buttonIndex }) => type === button.type && buttonIndex === button.index,
    );
    const isAlone = buttons.length === 1;
    return {
      button,
      scaffold,
      glyph: glyphOf(button, scaffold),
      width: isAlone || (buttons.length === 3 && position === 2) ? '100%' : '48.5%',
      isComposerActionDeepLink: isAlone && opensComposerAction(button),
    };
  });

/** Mint frames often wrap a full-size artwork in a proxy URL; this is the artwork's own. */
export const mintedImageUrl = ({ buttons = [], imageUrl = '' }: VellomireFrame) => {
  const mints = buttons.some(({ type, title }) => type === 'mint' || title === 'Mint');
  return (mints && URL.canParse(imageUrl) && new URL(imageUrl).searchParams.get('url')) || undefined;
};
