import { randomBytes } from 'node:crypto';
import {
  type Address,
  type Hex,
  isAddress,
  keccak256,
  parseEther,
  parseUnits,
  toHex,
  verifyMessage,
  zeroAddress,
} from 'viem';
import { privateKeyToAddress } from 'viem/accounts';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';
import { type Person, verificationsOf } from '../users/state';
import { base, ethereum, findAsset, usdc } from './assets';
import { lower } from './chains/contracts';
import { grant } from './chains/network';

export const recoveryKeyResource = 'brimlark_wallet_recovery_encryption_key';

type Wallet = {
  recoveryKey: string;
  /** The registered address. */
  address?: Address;
  /** Registered before the backend started. The address is derived when it is first needed. */
  isSeeded?: boolean;
};

export const walletOf = definePersonState(
  (): Wallet => ({ recoveryKey: randomBytes(32).toString('base64') }),
);

/** The owners of registered addresses. */
export const walletOwners = defineState(() => new Map<Address, Person>());

/** The key that the app's local wallet derives from the recovery key. */
export const localWalletKey = (recoveryKey: string) => keccak256(toHex(recoveryKey));

const startingFunds = [
  [base, zeroAddress, parseEther('1')],
  [base, usdc.address, parseUnits('250', 6)],
  [ethereum, zeroAddress, parseEther('0.5')],
] as const;

const register = (state: State, person: Person, address: Address) => {
  walletOf(state, person).address = address;
  if (!walletOwners(state).has(address)) {
    for (const [chainId, token, units] of startingFunds)
      grant(state, address, found(findAsset(chainId, token), 'token'), units);
  }
  walletOwners(state).set(address, person);
};

export const walletAddressOf = (state: State, person: Person) => {
  const wallet = walletOf(state, person);
  if (wallet.isSeeded && !wallet.address)
    register(state, person, lower(privateKeyToAddress(localWalletKey(wallet.recoveryKey))));
  return wallet.address;
};

export const verifiedAddressesOf = (state: State, person: Person) =>
  verificationsOf(state, person).flatMap(({ address, protocol }) =>
    protocol === 'ethereum' ? lower(address) : [],
  );

/** Where payments to a person go. */
export const primaryAddressOf = (state: State, person: Person): Address | undefined =>
  walletAddressOf(state, person) ?? verifiedAddressesOf(state, person)[0];

export const requireAddress = (address: string) => {
  if (!isAddress(address, { strict: false })) throw new HttpError(400, 'invalid_address');
  return lower(address);
};

export const walletHandlers: Handlers = {
  walletResource: ({ input, viewer, state }) => {
    if (input.name !== recoveryKeyResource) throw new HttpError(404, 'not_found', 'No such resource');
    // The app is about to use this wallet, so its funds have to be there.
    walletAddressOf(state, viewer);
    return { result: { resource: { value: walletOf(state, viewer).recoveryKey } } };
  },

  putBrimlarkWalletAddress: async ({ input, account, viewer, state }) => {
    const address = requireAddress(input.address);
    const signed = { address, message: `${viewer.zun}-${address}`, signature: input.signature as Hex };
    if (!(await verifyMessage(signed).catch(() => false))) throw new HttpError(400, 'invalid_signature');
    if ((walletOwners(state).get(address) ?? viewer) !== viewer) throw new HttpError(409, 'address_in_use');
    register(state, viewer, address);
    account.state.hasBrimlarkWalletAddress = true;
    return done;
  },
};
