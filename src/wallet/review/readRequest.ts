import { keccak_256 } from '@noble/hashes/sha3';
import { bytesToHex } from '@noble/hashes/utils';
import type { Address, Hex } from 'viem';
import { isPlainRecord } from '@/utilities/records';
import type { RequestArguments } from '@/wallet/adapter';
import { findChainById } from '@/wallet/chains';
import type { Limits } from '@/wallet/fees/estimateGas';
import { isAddress, isHex, isSameAddress, toQuantity } from '@/wallet/hex';
import { isChainRead, readChainId } from '@/wallet/methods';
import { isNoncePending } from '@/wallet/pendingTransactions';
import { invalidParamsError, unknownMethodError } from '@/wallet/providerErrors';
import { isTextOfApp, isTypedDataOfApp } from './appSignatures';
import { isText, readSignedTypedData } from './signedTypedData';
import { toMessageBytes } from './signInMessage';

const quantityFields = ['value', 'gas', 'gasPrice', 'maxFeePerGas', 'maxPriorityFeePerGas'] as const;

export type OutsideTransaction = { from: Address; to?: Address; data?: Hex; chainId?: Hex; nonce?: Hex } & {
  [Field in (typeof quantityFields)[number]]?: Hex;
};

/** A request that signs something, in the one form that is both shown and forwarded. */
export type ReviewedRequest =
  | { method: 'eth_sendTransaction' | 'eth_signTransaction'; params: [OutsideTransaction] }
  | { method: 'eth_signTypedData_v4'; params: [signer: Address, typedDataJson: string] }
  | { method: 'personal_sign'; params: [message: string, signer: Address] };

/** The wallet at the moment a request comes in. */
type Signer = { address: Address; chainId: number };

/** Completes the checks that need the wallet. */
type CheckedLater = (signer: Signer) => ReviewedRequest;

const passedMethods = new Set([
  'eth_accounts',
  'eth_requestAccounts',
  'eth_chainId',
  'wallet_switchEthereumChain',
]);

const isBytes = (value: unknown): value is Hex => isHex(value) && value.length % 2 === 0;
const isQuantity = (value: unknown): value is Hex => isHex(value) && value.length > 2 && value.length <= 66;

/** In characters. No node takes a larger transaction, nobody reads a longer text, and a huge one holds up the app. */
const maxLength = 262_144;

const required = <Value>(name: string, value: unknown, isValid: (value: unknown) => value is Value) => {
  if (isText(value) && value.length > maxLength) throw invalidParamsError(`Too long: ${name}`);
  if (!isValid(value)) throw invalidParamsError(`Invalid ${name}`);
  return value;
};

const optional = <Value>(name: string, value: unknown, isValid: (value: unknown) => value is Value) =>
  value === undefined || value === null ? undefined : required(name, value, isValid);

/** Tells a typo, as letters in both cases carry a checksum. The client library has this too, but is too large for here. */
const hasValidCase = (address: Address) => {
  const digits = address.slice(2);
  const lower = digits.toLowerCase();
  const hash = bytesToHex(keccak_256(lower));
  const expected = lower.replace(/[a-f]/g, (digit, index) =>
    hash.charAt(index) >= '8' ? digit.toUpperCase() : digit,
  );
  return digits === lower || digits === expected;
};

const checkSigner = (signer: Signer, address: Address | undefined, chainId?: number) => {
  if (address && !isSameAddress(address, signer.address))
    throw invalidParamsError("The account is not the wallet's");
  if (chainId !== undefined && chainId !== signer.chainId) {
    throw invalidParamsError(
      `The request is for chain ${chainId}, but the wallet is on chain ${signer.chainId}`,
    );
  }
};

const readNamedChain = (chainId: unknown) =>
  chainId === undefined || chainId === null ? undefined : readChainId(chainId);

/** Copies the known fields only: the scan and the sheet would not notice any other. */
const readTransaction = (
  method: 'eth_sendTransaction' | 'eth_signTransaction',
  given: unknown,
): CheckedLater => {
  const fields = required('transaction', given, isPlainRecord);
  const from = optional('from', fields.from, isAddress);
  const to = optional('to', fields.to, isAddress);
  const data = optional('data', fields.data ?? fields.input, isBytes);
  const chainId = readNamedChain(fields.chainId);
  // No client library estimates or sends a transaction to such an address.
  if (to && !hasValidCase(to))
    throw invalidParamsError('The recipient has a typo: its upper and lower case are wrong');
  if (!to && !data) throw invalidParamsError('A transaction needs a recipient or data');
  if (fields.authorizationList) throw invalidParamsError('Account delegation is not supported');
  // The sheet could show the fee of one kind while the wallet pays the other.
  if (fields.gasPrice && (fields.maxFeePerGas || fields.maxPriorityFeePerGas))
    throw invalidParamsError('A transaction has either a gas price or maximum fees');
  const nonce = optional('nonce', fields.nonce, isQuantity);
  const quantities = quantityFields.map(name => [name, optional(name, fields[name], isQuantity)]);

  return signer => {
    checkSigner(signer, from, chainId);
    // With a nonce that isn't due yet, payments that seem to have failed would wait, and go out with a later one.
    const keepsNonce = method === 'eth_signTransaction' || isNoncePending(signer, nonce);
    const entries = [
      ...Object.entries({ from: signer.address, to, data, nonce: keepsNonce ? nonce : undefined }),
      ...quantities,
      ['chainId', `0x${signer.chainId.toString(16)}`],
    ];
    return { method, params: [Object.fromEntries(entries.filter(([, value]) => value !== undefined))] };
  };
};

const parseJson = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
};

const maxNesting = 32;

/** Very deep nesting overflows the stack of whatever shows it. */
const isShallow = (value: unknown, depth = 0): boolean => {
  if (typeof value !== 'object' || value === null) return true;
  return depth < maxNesting && Object.values(value).every(part => isShallow(part, depth + 1));
};

const signedForAppOnlyError = () => invalidParamsError('Only the wallet itself can have this signed');

const readTypedData = ([account, given]: unknown[]): CheckedLater => {
  const address = required('account', account, isAddress);
  // Some libraries pass the object itself.
  const text = required('typed data', isPlainRecord(given) ? JSON.stringify(given) : given, isText);
  const typedData = required('typed data', parseJson(text), isPlainRecord);
  const signed = readSignedTypedData(typedData);
  if (!isShallow(signed)) throw invalidParamsError('Typed data is nested too deeply');
  if (isTypedDataOfApp(signed)) throw signedForAppOnlyError();
  const chainId = readNamedChain(signed.domain.chainId);
  // Written anew, so that no other parser can read a repeated key differently.
  const json = JSON.stringify(signed);
  return signer => {
    checkSigner(signer, address, chainId);
    return { method: 'eth_signTypedData_v4', params: [address, json] };
  };
};

/** The wallet service takes any text that begins like hex for bytes, and would sign something else than is shown. */
const withoutFalseHex = (message: string) => (message.startsWith('0x') ? toMessageBytes(message) : message);

const readMessage = ([given, account]: unknown[]): CheckedLater => {
  const message = withoutFalseHex(required('message', given, isText));
  const address = required('account', account, isAddress);
  if (isHex(message) && !isBytes(message)) throw invalidParamsError('Invalid message');
  if (isTextOfApp(message)) throw signedForAppOnlyError();
  return signer => {
    checkSigner(signer, address);
    return { method: 'personal_sign', params: [message, address] };
  };
};

/** Decides what becomes of an outside party's request: it passes, it is held for review, or this throws. */
export const readRequest = ({ method, params }: RequestArguments): 'pass' | CheckedLater => {
  if (passedMethods.has(method) || isChainRead(method)) return 'pass';
  const list: unknown[] = Array.isArray(params) ? params : [];
  switch (method) {
    case 'eth_sendTransaction':
    case 'eth_signTransaction':
      return readTransaction(method, list[0]);
    case 'eth_signTypedData_v4':
      return readTypedData(list);
    case 'personal_sign':
      return readMessage(list);
    default:
      throw unknownMethodError(method);
  }
};

/** The account that signs. It was checked to be the wallet's own when the request came in. */
export const signerOf = ({ method, params }: ReviewedRequest) => {
  if (method === 'personal_sign') return params[1];
  return method === 'eth_signTypedData_v4' ? params[0] : params[0].from;
};

export const transactionOf = (request: ReviewedRequest) =>
  request.method === 'eth_sendTransaction' || request.method === 'eth_signTransaction'
    ? request.params[0]
    : undefined;

/** Some tokens name their chain in the salt of typed data, so that nobody needs to switch to it for a signature. */
export const saltedChainOf = ({ method, params }: ReviewedRequest) => {
  if (method !== 'eth_signTypedData_v4') return undefined;
  const { chainId, salt } = JSON.parse(params[1]).domain;
  return chainId === undefined ? findChainById(Number(salt))?.id : undefined;
};

/** The request with limits for its fee. Only a transaction has one. */
export const withLimits = (request: ReviewedRequest, limits: Limits = {}): ReviewedRequest => {
  const transaction = transactionOf(request);
  if (!transaction) return request;
  const given = Object.entries(limits).map(([name, limit]) => [name, toQuantity(limit)]);
  return { ...request, params: [{ ...transaction, ...Object.fromEntries(given) }] } as ReviewedRequest;
};

/** Whether a transaction does more than pay. */
export const isCall = ({ data }: OutsideTransaction) => !!data && data !== '0x';
