import type { Page } from 'playwright-core';
import { encodeFunctionData, erc20Abi, maxUint256 } from 'viem';
import { exchange } from '../backend/wallet/chains/contracts';
import { startApp } from './startApp';
import { press, see } from './steps';

/** Opens the test page with a connected wallet. `run` presses one of its buttons. */
const openMiniApp = async () => {
  const app = await startApp();
  const page = await app.open('/~/frames/launch?domain=testbench.example');
  const frame = page.frameLocator('iframe');
  const replies = frame.getByRole('listitem');
  const run = (label: string) => frame.getByRole('button', { name: label, exact: true }).click();
  await replies.filter({ hasText: 'Ready' }).waitFor();
  await run('Request accounts');
  await press(page, 'Brimlark');
  await replies.filter({ hasText: 'Request accounts: ' }).waitFor();
  await seeNoSheet(page);
  /** Asks the wallet as the page's own code would. */
  const ask = (method: string, params: unknown[]) =>
    frame
      .locator('body')
      .evaluate((_, request) => Reflect.get(window, 'host').call('ethProviderRequestV2', request), {
        method,
        params,
      });
  return { app, page, ask };
};

const seeNoSheet = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

const thief = `0x${'be'.repeat(20)}` as const;
const usdc = '0x833589fcd6edb6e08f4c7c32d4f71b54bda02913';
const scan = 'POST /v2/wallet/evm-scan-action';

test('the review tells what a transaction does, whatever its page and the scan leave out', async () => {
  const { app, page, ask } = await openMiniApp();
  const review = async (transaction: object, ...texts: (string | RegExp)[]) => {
    const refused = expect(ask('eth_sendTransaction', [transaction])).rejects.toThrow('rejected');
    for (const text of texts) await see(page, text);
    await press(page, 'Cancel');
    await refused;
    await seeNoSheet(page);
  };

  await app.setRules([{ operation: scan, delay: -1 }]);
  const data = encodeFunctionData({ abi: erc20Abi, functionName: 'approve', args: [thief, maxUint256] });
  await review({ to: usdc, data }, 'Allow spending unlimited USDC by', thief);

  const change = (direction: string, value: number, symbol: string) => ({
    direction,
    value,
    assetMetadata: { symbol },
  });
  const stateChanges = [change('IN', 1, 'BADGE'), change('OUT', 3, 'ACORN'), change('OUT', 249, 'USDC')];
  await app.setRules([
    { operation: scan, body: { result: { validation: { type: 'BENIGN' }, stateChanges } } },
  ]);
  await review(
    { to: exchange, value: '0x5af3107a4000', data: '0x12345678' },
    'Send 0.0001 ETH',
    'Send 3 ACORN',
    'Send 249 USDC',
    'Receive 1 BADGE',
  );

  await app.setRules([]);
  // 30 million units of gas at 30 gwei.
  await review({ to: thief, value: '0x1', gas: '0x1c9c380', gasPrice: '0x6fc23ac00' }, /^\$2,880/);
});
