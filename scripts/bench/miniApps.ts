/*
 * Posts 15 quibs with the same mini app card, then counts which components mount while the feed
 * scrolls past them and when one card is clicked. Both recordings go through describeMounts, which
 * sorts components into four kinds by patterns on their names.
 */
import { miniAppEmbedOf, previewWithCard } from '../../backend/miniApps/embeds';
import { type Renders, recordRenders } from './tools/recordRenders';
import { report, sum } from './tools/report';
import { type Scenario, viewport } from './tools/session';

const cardsToPost = 15;

/**
 * Adds up the mounts of every component whose name fits, so /Sheet/ can cover several. Rerenders
 * are left out.
 */
const mountsOf = (renders: Renders[], name: RegExp) =>
  sum(renders.flatMap(component => (name.test(component.name) ? component.mounts : [])));

const describeMounts = (renders: Renders[]) =>
  Object.entries({
    cards: /^FrameEmbedNext$/,
    'web views': /^PageView$/,
    'wallet providers': /WalletProvider$/,
    sheets: /Sheet/,
  })
    .map(([kind, name]) => `${kind} ${mountsOf(renders, name)}`)
    .join(', ');

/** A mini app's card in a list should mount nothing of the app until it is used. */
export const miniApps: Scenario = async ({ backend, openApp }) => {
  const card = miniAppEmbedOf('https://tidepool.example/play');
  const embeds = { urls: [previewWithCard(card)] };
  await backend.say(
    Array.from({ length: cardsToPost }, (_, round) => ({ by: 'pilar', text: `Round ${round + 1}.`, embeds })),
  );
  const slow = await openApp();
  const { page, devTools } = slow;
  const buttons = page.getByRole('button', { name: card?.frameEmbed?.button?.title });
  await buttons.first().waitFor();
  // Lets the start of the app finish, or its mounts would be counted as the scroll's.
  await page.waitForTimeout(5000);

  // A negative distance scrolls down, here by 2000 pixels from a point 200 above the bottom edge.
  const scroll = () =>
    devTools.send('Input.synthesizeScrollGesture', {
      x: viewport.width / 2,
      y: viewport.height - 200,
      yDistance: -2000,
      gestureSourceType: 'mouse',
    });
  report("Scrolling past mini apps' cards mounts", describeMounts(await recordRenders(slow, scroll)));

  const open = async () => {
    await buttons.first().dispatchEvent('click');
    // The recording ends once the iframe is in the document, whether or not its content has
    // loaded.
    await page.locator('iframe').waitFor({ state: 'attached' });
  };
  report('  and using one', describeMounts(await recordRenders(slow, open)));
};
