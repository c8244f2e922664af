/*
 * Checks that links exist only for known chain ids, and that a hash can't lead out of the
 * explorer's `/tx/` path.
 */
import { getTransactionExplorerUrl } from './chains';

test.each([
  ['8453', '0xabc', 'https://basescan.org/tx/0xabc'],
  ['1', '../address/0x1', 'https://etherscan.io/tx/..%2Faddress%2F0x1'],
  ['999', '0xabc', undefined],
  ['', '0xabc', undefined],
  ['undefined', '0xabc', undefined],
])('on chain "%s" the transaction %s links to %s', (chainId, hash, url) => {
  expect(getTransactionExplorerUrl({ chainId, hash })).toBe(url);
});
