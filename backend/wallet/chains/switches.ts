/*
 * Lets tests steer the simulated chains: stop and resume mining, force a revert, hand out balances
 * and talk to a node directly. The two flags live in the one controls object that every launched
 * chain is given. A gift only queues a grant, which is paid when its chain is next asked for
 * through chainOf.
 */
import { zeroAddress } from 'viem';
import { jsonRoute } from '../../core/area';
import { found } from '../../core/handler';
import { findByUsername } from '../../users/state';
import { findAsset } from '../assets';
import { walletAddressOf } from '../wallets';
import { lower } from './contracts';
import { chainOf, grant, networkOf } from './network';

/** Tests reach these through `backend/testing/chainControls.ts`. */
export const chainSwitches = {
  'POST /__test/chains/hold': jsonRoute(({ state }) => {
    networkOf(state).controls.isHeld = true;
  }),
  'POST /__test/chains/release': jsonRoute<{ originalsWin?: boolean }>(async ({ state, body }) => {
    const { chains, controls } = networkOf(state);
    const running = await Promise.all(chains.values());
    const blocks = running.map(chain => chain.release(body.originalsWin ?? false));
    // Set in the same turn as the release calls above, with no await between, so no other request
    // runs while only half of this is done.
    controls.isHeld = false;
    await Promise.all(blocks);
  }),
  'POST /__test/chains/revert-next': jsonRoute(({ state }) => {
    networkOf(state).controls.revertNext = true;
  }),
  'POST /__test/chains/give': jsonRoute<{ chainId: number; to: string; token?: string; units: string }>(
    ({ state, body: { chainId, to, token = zeroAddress, units } }) =>
      grant(state, lower(to), found(findAsset(chainId, token), 'token'), BigInt(units)),
  ),
  'POST /__test/chains/rpc': jsonRoute<{ chainId: number; method: string; params?: unknown[] }>(
    async context => {
      const { chainId, method, params } = context.body;
      // Both functions are called without their chain as `this`, so they must not depend on it. No
      // list of allowed methods applies here, unlike on the proxy routes.
      const { rpc, inTurn } = await chainOf(context, chainId);
      return { result: await inTurn(() => rpc(method, params)) };
    },
  ),
  'GET /__test/chains': jsonRoute(async ({ state }) =>
    (await Promise.all(networkOf(state).chains.values())).map(({ id, pid }) => ({ id, pid })),
  ),
  'POST /__test/wallet-address': jsonRoute<{ username: string }>(({ state, body }) => ({
    address: walletAddressOf(state, found(findByUsername(state, body.username), 'user')),
  })),
};
