import { keccak_256 } from '@noble/hashes/sha3';
import { bytesToHex } from '@noble/hashes/utils';

/**
 * The calls that move assets, hand over rights to them, or carry other calls. A parameter's name is the role that it
 * plays for the reader; one without a name plays none.
 *
 * - `to` receives the `amount`; `spender` may take it; `borrower` may borrow it in the caller's name; `voter` votes
 * - `amount` may be a collectible's id, and without one all is meant; `all` is for every collectible of the `token`
 * - `copies` is how many there are of the collectible
 * - `payee` is paid by the called contract: the deposit whose id is the `amount`, or else all of its `token` or coins
 * - `message` tells the receiver what else to do for the caller
 * - `token` is the called contract by default, and `owner` the caller
 * - `call` is made by the called contract to the `target`, or else to itself for the same caller
 * - `value` is what the called contract, often an account of the caller, pays to the `target`
 * - `bridge` isn't 0 if another network makes the call and pays the `value`, both for the caller
 * - `operation` and `refund` let it do anything else unless they are 0, such as running the target's code as its own
 */
const signatures = [
  'transfer(address to,uint256 amount)',
  'transfer(address to,uint256 amount,uint256 copies)',
  'transferAndCall(address to,uint256 amount)',
  'transferAndCall(address to,uint256 amount,bytes message)',
  'send(address to,uint256 amount,bytes message)',
  'transferFrom(address owner,address to,uint256 amount)',
  'transferFrom(address owner,address to,uint256 amount,uint256 copies)',
  'transferFromAndCall(address owner,address to,uint256 amount)',
  'transferFromAndCall(address owner,address to,uint256 amount,bytes message)',
  'safeTransferFrom(address owner,address to,uint256 amount)',
  'safeTransferFrom(address owner,address to,uint256 amount,bytes message)',
  'safeTransferFrom(address owner,address to,uint256 amount,uint256 copies,bytes message)',
  'safeBatchTransferFrom(address owner,address to,uint256[] amount,uint256[] copies,bytes message)',

  'approve(address spender)',
  'approve(address spender,uint256 amount)',
  'approve(address spender,uint256,uint256 amount)',
  'approveAndCall(address spender,uint256 amount)',
  'approveAndCall(address spender,uint256 amount,bytes message)',
  'authorizeOperator(address spender)',
  'increaseAllowance(address spender,uint256 amount)',
  'increaseApproval(address spender,uint256 amount)',
  'setApprovalForAll(address spender,bool all)',
  'setOperator(address spender,bool all)',
  'setAuthorization(address spender,bool all)',
  'setRelayerApproval(address owner,address spender,bool all)',
  'allow(address spender,bool all)',
  'approveDelegation(address borrower,uint256 amount)',
  'delegate(address voter)',

  'permit(address owner,address spender,uint256 amount,uint256,uint8,bytes32,bytes32)',
  'permit(address owner,address spender,uint256 amount,uint256,bytes)',
  'permit(address owner,address spender,uint256,uint256,bool amount,uint8,bytes32,bytes32)',
  'permit(address spender,uint256 amount,uint256,uint8,bytes32,bytes32)',
  'permit(address spender,uint256 amount,uint256,bytes)',
  'permitForAll(address owner,address spender,bool all,uint256,uint256,bytes)',

  // Those of the contract that keeps allowances for many tokens.
  'approve(address token,address spender,uint160 amount,uint48)',
  'permit(address owner,((address token,uint160 amount,uint48,uint48),address spender,uint256),bytes)',
  'permit(address owner,((address token,uint160 amount,uint48,uint48)[],address spender,uint256),bytes)',
  'transferFrom(address owner,address to,uint160 amount,address token)',
  'transferFrom((address owner,address to,uint160 amount,address token)[])',
  ...['permitTransferFrom', 'permitWitnessTransferFrom'].flatMap(name => {
    const end = `address owner,${name === 'permitTransferFrom' ? '' : 'bytes32,string,'}bytes`;
    return [
      `${name}(((address token,uint256),uint256,uint256),(address to,uint256 amount),${end})`,
      `${name}(((address token,uint256)[],uint256,uint256),(address to,uint256 amount)[],${end})`,
    ];
  }),

  // Those of exchanges whose deposits are collectibles.
  'collect((uint256 amount,address payee,uint128,uint128))',
  'sweepToken(address token,uint256,address payee)',
  'unwrapWETH9(uint256,address payee)',

  'multicall(bytes[] call)',
  'multicall(uint256,bytes[] call)',
  'multicall(bytes32,bytes[] call)',
  'batch(bytes[] call,bool)',
  'execute(address target,uint256 value,bytes call)',
  'execute(address target,uint256 value,bytes call,uint8 operation)',
  'execute(uint256 operation,address target,uint256 value,bytes call)',
  'execute((address target,uint256 value,bytes call)[])',
  'executeBatch((address target,uint256 value,bytes call)[])',
  'executeBatch(address[] target,bytes[] call)',
  'executeBatch(address[] target,uint256[] value,bytes[] call)',
  'execTransaction(address target,uint256 value,bytes call,uint8 operation,uint256,uint256,uint256 refund,address,address,bytes)',
  'aggregate((address target,bytes call)[])',
  'tryAggregate(bool,(address target,bytes call)[])',
  'aggregate3((address target,bool,bytes call)[])',
  'aggregate3Value((address target,bool,uint256 value,bytes call)[])',

  'depositTransaction(address target,uint256 value,uint64 bridge,bool,bytes call)',
  'requestL2TransactionDirect((uint256 bridge,uint256,address target,uint256 value,bytes call,uint256,uint256,bytes[],address))',
];

export const unlimited = 2n ** 256n - 1n;

type Role =
  | 'to'
  | 'spender'
  | 'borrower'
  | 'voter'
  | 'payee'
  | 'owner'
  | 'token'
  | 'amount'
  | 'copies'
  | 'all'
  | 'message'
  | 'target'
  | 'call'
  | 'value'
  | 'bridge'
  | 'operation'
  | 'refund';

/** Positions in a call's hex digits. */
type Span = [start: number, end: number];

/** What a call says of one asset, or of one call that it carries. Of a message, only its length. */
export type Arguments = { [Key in Exclude<Role, 'call'>]?: bigint } & { call?: Span };

type Parameter = { type: string; isList: boolean; role?: Role; fields?: Parameter[] };

/** In hex digits. */
const selectorLength = 8;
const wordLength = 64;

/** A type, which may be a struct that contains structs, then maybe "[]" and a name. */
const parameterPattern = /(\((?:[^()]|\([^()]*\))*\)|\w+)(\[\])?(?: (\w+))?/g;

const parseParameters = (text: string): Parameter[] =>
  [...text.matchAll(parameterPattern)].map(([, type = '', list, role]) => ({
    type,
    isList: !!list,
    role: role as Role | undefined,
    fields: type.startsWith('(') ? parseParameters(type.slice(1, -1)) : undefined,
  }));

const parseSignature = (signature: string): [selector: string, Parameter[]] => {
  const selector = bytesToHex(keccak_256(signature.replace(/ \w+/g, ''))).slice(0, selectorLength);
  return [selector, parseParameters(signature.slice(signature.indexOf('(') + 1, -1))];
};

let parametersBySelector: Map<string, Parameter[]> | undefined;

const findParameters = (selector: string) => {
  parametersBySelector ??= new Map(signatures.map(parseSignature));
  return parametersBySelector.get(selector);
};

export const isKnownCall = (digits: string, start = 0) =>
  !!findParameters(digits.slice(start, start + selectorLength));

/** Like a contract's, a read beyond the end gives zeros, and whatever follows the last argument is ignored. */
const wordAt = (digits: string, start: number) =>
  BigInt(`0x${digits.slice(start, start + wordLength).padEnd(wordLength, '0')}`);

/** A number of bytes, in hex digits. */
const lengthAt = (digits: string, start: number) => Number(wordAt(digits, start)) * 2;

const isDynamic = ({ type, isList, fields }: Parameter): boolean =>
  isList || type === 'bytes' || type === 'string' || !!fields?.some(isDynamic);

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
  if (role === 'message') return [{ message: wordAt(digits, start) }];
  if (type !== 'bytes') return [{ [role as Role]: readWord(digits, start, type) }];
  const first = start + wordLength;
  return [{ call: [first, first + lengthAt(digits, start)] }];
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
  const parameters = findParameters(digits.slice(0, selectorLength));
  return parameters && readFields(digits, selectorLength, parameters);
};
