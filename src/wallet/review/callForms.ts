import { keccak_256 } from '@noble/hashes/sha3';
import { bytesToHex } from '@noble/hashes/utils';

/**
 * The calls of which a scan can't list everything, by what they do. A parameter's name is the role that it plays for the
 * reader; one without a name plays none.
 *
 * - `to` gets the asset, the right or the call
 * - `amount` may be a collectible's id, and without one all is meant; `copies` is how many there are of it
 * - `owner` is the caller by default, and `token` the called contract
 * - `call` is another call, which `operation` and `refund` let do more than it says unless they are 0
 */
const forms = {
  transfer: [
    'transfer(address to,uint256 amount)',
    'transfer(address to,uint256 amount,uint256 copies)',
    'transferFrom(address owner,address to,uint256 amount)',
    'transferFrom(address owner,address to,uint256 amount,uint256 copies)',
    'safeTransferFrom(address owner,address to,uint256 amount)',
    'safeTransferFrom(address owner,address to,uint256 amount,bytes)',
    'safeTransferFrom(address owner,address to,uint256 amount,uint256 copies,bytes)',
    'safeBatchTransferFrom(address owner,address to,uint256[] amount,uint256[] copies,bytes)',
    'transferFrom(address owner,address to,uint160 amount,address token)',
    'transferFrom((address owner,address to,uint160 amount,address token)[])',
  ],
  allowance: [
    'approve(address to)',
    'approve(address to,uint256 amount)',
    'approve(address to,uint256,uint256 amount)',
    'approve(address token,address to,uint160 amount,uint48)',
    'approveAndCall(address to,uint256 amount)',
    'approveAndCall(address to,uint256 amount,bytes)',
    'authorizeOperator(address to)',
    'increaseAllowance(address to,uint256 amount)',
    'increaseApproval(address to,uint256 amount)',
    'permit(address owner,address to,uint256 amount,uint256,uint8,bytes32,bytes32)',
    'permit(address owner,address to,uint256 amount,uint256,bytes)',
    'permit(address owner,address to,uint256,uint256,bool amount,uint8,bytes32,bytes32)',
    'permit(address to,uint256 amount,uint256,uint8,bytes32,bytes32)',
    'permit(address to,uint256 amount,uint256,bytes)',
    'permit(address owner,((address token,uint160 amount,uint48,uint48),address to,uint256),bytes)',
    'permit(address owner,((address token,uint160 amount,uint48,uint48)[],address to,uint256),bytes)',
  ],
  /** For all that the owner has in the contract. */
  operator: [
    'setApprovalForAll(address to,bool amount)',
    'setOperator(address to,bool amount)',
    'setAuthorization(address to,bool amount)',
    'setRelayerApproval(address owner,address to,bool amount)',
    'allow(address to,bool amount)',
    'permitForAll(address owner,address to,bool amount,uint256,uint256,bytes)',
  ],
  borrow: ['approveDelegation(address to,uint256 amount)'],
  vote: ['delegate(address to)'],
  /** Made by the called contract, as by exchanges whose deposits are collectibles. */
  payout: [
    'collect((uint256 amount,address to,uint128,uint128))',
    'sweepToken(address token,uint256,address to)',
  ],
  /** Made for the caller, or else by the called contract, often an account of the caller, which pays the `amount`. */
  calls: [
    'multicall(bytes[] call)',
    'multicall(uint256,bytes[] call)',
    'multicall(bytes32,bytes[] call)',
    'batch(bytes[] call,bool)',
    'execute(address to,uint256 amount,bytes call)',
    'execute(address to,uint256 amount,bytes call,uint8 operation)',
    'execute(uint256 operation,address to,uint256 amount,bytes call)',
    'execute((address to,uint256 amount,bytes call)[])',
    'executeBatch((address to,uint256 amount,bytes call)[])',
    'executeBatch(address[] to,bytes[] call)',
    'executeBatch(address[] to,uint256[] amount,bytes[] call)',
    'execTransaction(address to,uint256 amount,bytes call,uint8 operation,uint256,uint256,uint256 refund,address,address,bytes)',
    'unwrapWETH9(uint256,address to)',
  ],
  /** Made for the caller on another network. */
  bridge: [
    'depositTransaction(address to,uint256 amount,uint64,bool,bytes call)',
    'requestL2TransactionDirect((uint256,uint256,address to,uint256 amount,bytes call,uint256,uint256,bytes[],address))',
  ],
};

export const unlimited = 2n ** 256n - 1n;

export type Kind = keyof typeof forms;
type Role = 'to' | 'amount' | 'copies' | 'owner' | 'token' | 'operation' | 'refund';

/** What a call says of one asset, or of one call that it carries, with its place in the hex digits. */
export type Arguments = { [Key in Role]?: bigint } & { call?: [start: number, end: number] };

type Parameter = { type: string; isList: boolean; role?: string; fields?: Parameter[] };

/** In hex digits. */
const selectorLength = 8;
const wordLength = 64;

/** A type, which may be a struct that contains structs, then maybe "[]" and a name. */
const parameterPattern = /(\((?:[^()]|\([^()]*\))*\)|\w+)(\[\])?(?: (\w+))?/g;

const parseParameters = (text: string): Parameter[] =>
  [...text.matchAll(parameterPattern)].map(([, type = '', list, role]) => ({
    type,
    isList: !!list,
    role,
    fields: type.startsWith('(') ? parseParameters(type.slice(1, -1)) : undefined,
  }));

const selectorOf = (signature: string) =>
  bytesToHex(keccak_256(signature.replace(/ \w+/g, ''))).slice(0, selectorLength);

type Form = { kind: Kind; parameters: Parameter[] };

let formsBySelector: Map<string, Form> | undefined;

const parseForms = () =>
  new Map(
    Object.entries(forms).flatMap(([kind, signatures]) =>
      signatures.map((signature): [string, Form] => [
        selectorOf(signature),
        { kind: kind as Kind, parameters: parseParameters(signature.slice(signature.indexOf('(') + 1, -1)) },
      ]),
    ),
  );

/** Like a contract's, a read beyond the end gives zeros, and whatever follows the last argument is ignored. */
const wordAt = (digits: string, start: number) =>
  BigInt(`0x${digits.slice(start, start + wordLength).padEnd(wordLength, '0')}`);

const isDynamic = ({ type, isList, fields }: Parameter): boolean =>
  isList || type === 'bytes' || !!fields?.some(isDynamic);

const widthOf = (parameter: Parameter): number =>
  !isDynamic(parameter) && parameter.fields
    ? parameter.fields.reduce((sum, field) => sum + widthOf(field), 0)
    : wordLength;

/** A contract ignores the bits beyond a type's width, or refuses them. Yes and no are for all and nothing. */
const readWord = (digits: string, start: number, type: string) => {
  const word = wordAt(digits, start);
  if (type === 'bool') return word ? unlimited : 0n;
  return BigInt.asUintN(type === 'address' ? 160 : Number(type.replace('uint', '')), word);
};

/** Lists of one call run in parallel; what stands beside them goes for each of their elements. */
const combine = (all: Arguments[], added: Arguments[]) =>
  all.length === 1
    ? added.map(one => ({ ...all[0], ...one }))
    : all.map((one, index) => ({ ...one, ...added[added.length === 1 ? 0 : index] }));

const readElements = (digits: string, start: number, element: Parameter) => {
  const first = start + wordLength;
  const width = widthOf(element);
  const count = Math.min(Number(wordAt(digits, start)), Math.max((digits.length - first) / width, 0));
  return Array.from({ length: Math.floor(count) }, (_, index) =>
    readParameter(digits, first, first + index * width, element),
  ).flat();
};

/** Where a dynamic value lies. Contracts follow a pointer to before its frame as well. */
const follow = (digits: string, frame: number, place: number) => {
  const start = frame + Number(BigInt.asIntN(256, wordAt(digits, place))) * 2;
  return start < 0 ? Number.POSITIVE_INFINITY : start;
};

const readParameter = (digits: string, frame: number, place: number, parameter: Parameter): Arguments[] => {
  const { type, isList, role, fields } = parameter;
  if (!role && !fields) return [{}];
  const start = isDynamic(parameter) ? follow(digits, frame, place) : place;
  if (isList) return readElements(digits, start, { ...parameter, isList: false });
  if (fields) return readFields(digits, start, fields);
  if (type !== 'bytes') return [{ [role as Role]: readWord(digits, start, type) }];
  const first = start + wordLength;
  return [{ call: [first, first + Number(wordAt(digits, start)) * 2] }];
};

const readFields = (digits: string, frame: number, fields: Parameter[]) => {
  let place = frame;
  let all: Arguments[] = [{}];
  for (const field of fields) {
    all = combine(all, readParameter(digits, frame, place, field));
    place += widthOf(field);
  }
  return all;
};

/** Undefined for a call that isn't known. Takes hex digits without "0x". */
export const readCall = (digits: string) => {
  formsBySelector ??= parseForms();
  const form = formsBySelector.get(digits.slice(0, selectorLength));
  return form && { kind: form.kind, all: readFields(digits, selectorLength, form.parameters) };
};
