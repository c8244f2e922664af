import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, see, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());
beforeEach(() => app.setRules([]));

const open = async (page: Page, text: string) => {
  await page.waitForTimeout(550);
  await page.getByText(text).last().click();
};

const seeAtEnd = async (page: Page, text: string) => {
  await page.mouse.move(195, 450);
  while (!(await page.getByText(text, { exact: true }).isVisible())) {
    await page.mouse.wheel(0, 800);
    await page.waitForTimeout(50);
  }
};

test('a quib opens before its thread is there, and what is done to it shows in the feed', async () => {
  const page = await app.visit();
  await signIn(page);
  await see(page, 'Pumpkin, ginger');

  await app.setRules([{ operation: 'GET /v2/thread-quibs', delay: -1 }]);
  await open(page, 'Pumpkin, ginger');
  await see(page, 'Reply to @pilar');
  await press(page, 'Like');
  await page.goBack();
  await page.getByRole('button', { name: 'Unlike' }).getByText('27').waitFor();
});

test('a hasty double tap opens a thread and not its picture, which closes before its thread', async () => {
  const page = await app.visit();
  await signIn(page);
  await see(page, 'Pumpkin, ginger');

  await page.waitForTimeout(550);
  await page.getByText('Pumpkin, ginger').dblclick({ delay: 50 });
  await see(page, 'Reply to @pilar');
  await page.waitForTimeout(300);
  expect(await page.getByRole('dialog').count()).toBe(0);

  await press(page, 'Image 1 of 1');
  await page.getByRole('dialog').waitFor();
  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await see(page, 'Reply to @pilar');
});

test('a reply keeps its place while the way down to it loads', async () => {
  const page = await app.visit();
  await signIn(page);
  await app.setRules([{ operation: 'GET /v2/thread-quibs', delay: 1000 }]);
  await open(page, 'Until your grandmother');
  await see(page, 'views');
  const placeOfReply = () => page.getByText('Until your grandmother').last().boundingBox();
  const place = await placeOfReply();
  await page.getByText('How much ginger?').last().waitFor({ state: 'attached' });
  await page.waitForTimeout(500);
  expect(await placeOfReply()).toEqual(place);
});

test('a long thread grows as it is read, and goes on after a failure', async () => {
  const answers = Array.from({ length: 40 }, (_, index) => `Spoon number ${index + 1}`);
  // By somebody whom the reader doesn't follow, since the feed shows the latest answer of those.
  app.say(answers.map(text => ({ by: 'quinn', text, answers: 'Pumpkin, ginger' })));
  const page = await app.visit();
  await signIn(page);
  await open(page, 'Pumpkin, ginger');
  await see(page, 'How much ginger?');

  await app.setRules([{ operation: 'GET /v2/thread-quibs', status: 500 }]);
  await seeAtEnd(page, 'Unstable connection');
  await app.setRules([]);
  await press(page, 'Retry');
  await seeAtEnd(page, 'Spoon number 40');
});
