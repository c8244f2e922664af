import type { TypedDataDomain } from 'viem';
import { isPlainRecord } from '@/utilities/records';
import { isAddress } from '@/wallet/hex';
import { invalidParamsError } from '@/wallet/providerErrors';
import { toMessageBytes } from './signInMessage';

type Field = { name: string; type: string };
type Types = Record<string, Field[]>;
type Fields = Record<string, unknown>;

/** EIP-712 typed data without anything that isn't signed. */
export type SignedTypedData = {
  primaryType: string;
  message: Fields;
  domain: TypedDataDomain;
  types: Types;
};

const domainType = 'EIP712Domain';

const domainFields = [
  { name: 'name', type: 'string' },
  { name: 'version', type: 'string' },
  { name: 'chainId', type: 'uint256' },
  { name: 'verifyingContract', type: 'address' },
  { name: 'salt', type: 'bytes32' },
];

const arrayType = /^(.*)\[\d*\]$/;
const atomicType = /^(?:(address|bool|string)|(bytes|u?int)(\d*))$/;

const invalid = () => invalidParamsError('Invalid typed data');

/** The integer that a field's number or text stands for. Parsing rounds a number that is too large. */
export const readInteger = (value: unknown) => {
  if (Number.isSafeInteger(value)) return BigInt(value as number);
  return typeof value === 'string' && /^(-?\d+|0x[\da-fA-F]+)$/.test(value) ? BigInt(value) : undefined;
};

export const isText = (value: unknown) => typeof value === 'string';

/**
 * All names and types are signed as one text. With these characters in a name, a permit with other fields has the same
 * text, and the reader would be shown values in the wrong places.
 */
const isName = (value: unknown): value is string => isText(value) && /^[^(),]{0,256}$/.test(value);

/** A wallet could sign what is left of a number after its highest bits are cut off. */
const isInteger = (value: unknown, cut: typeof BigInt.asIntN, bits: string) => {
  const integer = readInteger(value);
  return integer !== undefined && cut(Number(bits || 256), integer) === integer;
};

const checks: Record<string, (value: unknown, size: string) => boolean> = {
  address: isAddress,
  bool: value => typeof value === 'boolean',
  string: isText,
  bytes: isText,
  int: (value, bits) => isInteger(value, BigInt.asIntN, bits),
  uint: (value, bits) => isInteger(value, BigInt.asUintN, bits),
};

const readFields = (types: Fields, name: string) => {
  const fields = Object.hasOwn(types, name) ? types[name] : undefined;
  if (!Array.isArray(fields)) throw invalid();
  const all = fields.map((field): Field => {
    if (!isName(field?.name) || !isName(field.type)) throw invalid();
    return { name: field.name, type: field.type };
  });
  // The one value of two fields would be read as one type, and signed as both.
  if (new Set(all.map(field => field.name)).size < all.length) throw invalid();
  return all;
};

const elementTypeOf = (type: string): string => {
  const element = arrayType.exec(type)?.[1];
  return element === undefined ? type : elementTypeOf(element);
};

/** The types that a type's hash depends on, also where the message has an empty list of them. */
const readTypes = (given: Fields, primaryType: string) => {
  const types = new Map<string, Field[]>();
  const pending = [primaryType];
  for (const name of pending) {
    if (types.has(name) || atomicType.test(name)) continue;
    const fields = readFields(given, name);
    types.set(name, fields);
    for (const { type } of fields) pending.push(elementTypeOf(type));
  }
  return types;
};

const isGiven = (value: unknown) => value !== undefined && value !== null;

/** The page's own type sets the order of the domain's fields, but can't leave out what is shown and checked. */
const readDomainType = (types: Fields, domain: Fields) => {
  const standard = domainFields.filter(({ name }) => isGiven(domain[name]));
  if (!Object.hasOwn(types, domainType)) return standard;
  const own = readFields(types, domainType).filter(({ name }) => isGiven(domain[name]));
  return standard.every(field => own.some(({ name }) => name === field.name)) ? own : standard;
};

/** As text, or without the 0 that signers put before an odd number of digits, a call could pass for something else. */
const toWholeBytes = (value: string) => {
  const bytes = toMessageBytes(value);
  return bytes.length % 2 ? `0x0${bytes.slice(2)}` : bytes;
};

const pick = (types: Map<string, Field[]>, type: string, value: unknown): unknown => {
  const elementType = arrayType.exec(type)?.[1];
  if (elementType !== undefined) {
    if (!Array.isArray(value)) throw invalid();
    return value.map(element => pick(types, elementType, element));
  }
  const fields = types.get(type);
  if (fields) {
    // An absent struct, which has a hash of its own.
    if (value === null) return null;
    if (!isPlainRecord(value)) throw invalid();
    return Object.fromEntries(
      fields.map(({ name, type: fieldType }) => {
        if (!Object.hasOwn(value, name)) throw invalid();
        return [name, pick(types, fieldType, value[name])];
      }),
    );
  }
  const [, plain, sized, size = ''] = atomicType.exec(type) ?? [];
  if (!checks[plain ?? sized ?? '']?.(value, size)) throw invalid();
  return type === 'bytes' ? toWholeBytes(value as string) : value;
};

/** Keeps the fields of the signed types only: any other could tell the reader a story that isn't signed. */
export const readSignedTypedData = ({
  types: givenTypes,
  primaryType,
  domain: givenDomain,
  message,
}: Fields): SignedTypedData => {
  const domainValues = givenDomain ?? {};
  if (!isPlainRecord(givenTypes) || !isPlainRecord(domainValues) || !isPlainRecord(message)) throw invalid();
  // The domain's message would be shown, but not signed.
  if (!isName(primaryType) || [domainType, arrayType, atomicType].some(type => primaryType.match(type)))
    throw invalid();

  const present = readDomainType(givenTypes, domainValues);
  const allTypes = { ...givenTypes, [domainType]: present };
  const types = readTypes(allTypes, primaryType).set(domainType, present);
  return {
    primaryType,
    message: pick(types, primaryType, message) as Fields,
    domain: pick(types, domainType, domainValues) as TypedDataDomain,
    types: Object.fromEntries(types),
  };
};
