import { isWebAddress } from '@/platform/openableAddress';
import { isPlainRecord } from '@/utilities/records';
import type { RequestArguments } from '@/wallet/adapter';
import { invalidParamsError } from '@/wallet/providerErrors';

/** Each function returns a copy of a page's argument with only the expected fields, or throws. */

const fieldsOf = (value: unknown) => {
  if (!isPlainRecord(value)) throw invalidParamsError('Expected an object');
  return value;
};

const text = (name: string, value: unknown, maxLength: number) => {
  if (typeof value !== 'string' || !value || value.length > maxLength)
    throw invalidParamsError(`Invalid ${name}`);
  return value;
};

const optionalText = (name: string, value: unknown, maxLength: number) =>
  (value ?? '') === '' ? undefined : text(name, value, maxLength);

export const toProviderRequest = (request: unknown): RequestArguments => {
  const { method, params } = fieldsOf(request);
  if (params !== undefined && typeof params !== 'object') throw invalidParamsError('Invalid params');
  return { method: text('method', method, 100), params: params ?? undefined };
};

export const toReadyOptions = (options: unknown) => ({
  disableNativeGestures: fieldsOf(options).disableNativeGestures === true,
});

export const toPrimaryButton = (options: unknown) => {
  const fields = fieldsOf(options);
  return { text: optionalText('text', fields.text, 200), hidden: fields.hidden === true };
};

export type PrimaryButton = ReturnType<typeof toPrimaryButton>;

export const toSignInOptions = (options: unknown) => {
  const { nonce, notBefore, expirationTime } = fieldsOf(options);
  return {
    nonce: text('nonce', nonce, 1000),
    notBefore: optionalText('notBefore', notBefore, 100),
    expirationTime: optionalText('expirationTime', expirationTime, 100),
  };
};

export const toWebUrl = (value: unknown) => {
  const url = text('URL', value, 10_000);
  if (!isWebAddress(url)) throw invalidParamsError('Only web addresses can be opened');
  return url;
};

export const toChannel = (options: unknown) => ({ key: text('key', fieldsOf(options).key, 100) });

export const toUser = (options: unknown) => {
  const { zun } = fieldsOf(options);
  if (typeof zun !== 'number' || !Number.isSafeInteger(zun) || zun < 1)
    throw invalidParamsError('Invalid zun');
  return { zun };
};
