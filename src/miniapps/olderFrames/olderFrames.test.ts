import type { FrameTransactionScan, ResolvedTransaction } from '@/api/records/FrameTransaction';
import type { FrameButton } from '@/api/records/QuibEmbeds';
import { webOrigin } from '@/settings';
import { frameAspectRatio, planButtons, slimLabel } from './frameLayout';
import { fitsFrameInput, frameError, messageParams } from './frameState';
import { transactionView } from './transactionView';

test.each([
  [undefined, 1.91],
  ['1.91:1', 1.91],
  ['1:1', 1],
  ['1:100', 1],
  ['0.001:1', 1.91],
  ['-1:1', 1.91],
  ['wide', 1.91],
])('the aspect ratio "%s" is drawn as %d', (imageAspectRatio, expected) => {
  expect(frameAspectRatio({ imageAspectRatio })).toBe(expected);
});

const buttonsTitled = (...titles: string[]) =>
  titles.map((title, position) => ({ index: position + 1, title }));

test('buttons fill rows of two, and a short single one labels the slim card', () => {
  const widths = (count: number) =>
    planButtons({ buttons: buttonsTitled(...Array(count).fill('A')) }).map(({ width }) => width);
  expect([1, 3, 4].map(widths)).toEqual([['100%'], ['48.5%', '48.5%', '100%'], Array(4).fill('48.5%')]);

  const labels = [['Eleven long'], ['Twelve longg'], [''], ['A', 'B']].map(titles =>
    slimLabel({ buttons: buttonsTitled(...titles) }),
  );
  expect(labels).toEqual(['Eleven long', 'View', 'View', 'View']);
});

test.each<[Partial<FrameButton>, string | undefined, boolean]>([
  [{ type: 'link', target: `${webOrigin}/~/composer-action?url=x` }, undefined, true],
  [{ type: 'link', target: `${webOrigin}.attacker.test/~/composer-action` }, 'link-external', false],
  [{ type: 'link', target: `${webOrigin}@attacker.test/~/composer-action` }, 'link-external', false],
  [{ type: 'tx' }, 'zap', false],
  [{ type: 'tx', index: 2 }, 'link-external', false],
  [{ type: 'mint' }, 'link-external', false],
  [{}, undefined, false],
])('the button %j has the glyph %s', (button, glyph, isComposerActionDeepLink) => {
  const plans = planButtons({
    buttons: [{ index: 1, title: 'Go', ...button }],
    scaffolds: [{ buttonIndex: 1, type: 'tx', content: { target: 'https://a.test' } }],
  });
  expect(plans).toMatchObject([{ glyph, isComposerActionDeepLink }]);
});

test('typed text is limited in bytes, and sent only for a frame with a field', () => {
  expect([128, 129].map(count => fitsFrameInput('é'.repeat(count)))).toEqual([true, false]);
  const frame = { postUrl: 'https://a.test/next', state: 'step 2' };
  const card = { quibZun: 1, quibHash: '0x1', frameUrl: 'https://a.test', frame, inputText: 'Beans' };
  expect(messageParams(card, { buttonIndex: 1 })).toMatchObject({ ...frame, inputText: undefined });
  expect(
    messageParams(
      { ...card, frame: { ...frame, inputText: 'Plant' } },
      { buttonIndex: 1, postUrl: 'https://b.test' },
    ),
  ).toMatchObject({ postUrl: 'https://b.test', inputText: 'Beans' });
});

test.each([
  ['frame_application_error', { appError: { message: 'No' } }],
  ['frame_timeout', { postError: { title: 'Frame error', details: expect.stringMatching(/^Timed out/) } }],
  ['constructor', { postError: { title: 'Unknown error' } }],
])('the failure "%s" shows its error', (reason, expected) => {
  expect(frameError({ reason, message: 'No' })).toEqual(expected);
});

const errors = [{ humanReadableError: 'Will fail (Insufficient funds), sorry' }];

test.each<[FrameTransactionScan | undefined, boolean, object]>([
  [undefined, false, { type: 'waiting' }],
  [{ action: 'NONE' }, false, { type: 'preview', stateChanges: [] }],
  [{ action: 'NONE', errors }, false, { type: 'errors', errors: ['You do not have enough funds.'] }],
  [{ action: 'BLOCK', errors }, false, { type: 'warning', severity: 'BLOCK' }],
  [{ action: 'WARN', errors }, true, { type: 'errors' }],
  [{ action: 'WARN' }, true, { type: 'preview' }],
])('the scan %j, continued past: %s, shows %j', (transactionScan, hasContinued, expected) => {
  expect(transactionView({ transactionScan } as ResolvedTransaction, { hasContinued })).toMatchObject(
    expected,
  );
});
