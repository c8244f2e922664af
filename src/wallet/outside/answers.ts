import { AppState } from 'react-native';
import type { Hex } from 'viem';
import { trackError } from '@/errors/trackError';
import type { WalletFailure } from '@/wallet/adapter';
import { errorCodeOf, ProviderErrorCode, ProviderRpcError, userRejectedError } from '@/wallet/providerErrors';
import type { ActionResult } from './protocol';

export const parseResult = (answer: ActionResult | undefined): Hex | undefined =>
  answer?.result ? JSON.parse(answer.result) : undefined;

export const failureOf = (answer: ActionResult | undefined): WalletFailure => ({
  success: false,
  errorReason: answer?.errorCode === ProviderErrorCode.UserRejected ? 'user_rejected' : 'unknown',
});

export const isSessionLost = (error: unknown) =>
  error instanceof Error &&
  ['Session not found', 'MWPWalletSDK.MWPWalletSDK.Error error 0.'].some(text =>
    error.message.includes(text),
  );

const otherFailureCode = 1000;

/** Wallet apps describe their failures only in words. */
export const walletError = (error: unknown) => {
  const report = () => trackError(new Error(`[MwpWalletProvider] request error:\n${error}`));
  if (!(error instanceof Error)) {
    report();
    return error;
  }
  const code = errorCodeOf(error);
  if (code === ProviderErrorCode.UserRejected || code === ProviderErrorCode.InvalidParams) return error;
  // The protocol's client asks for no signature after a connect that the wallet app didn't answer.
  if (
    code === ProviderErrorCode.Unauthorized ||
    /session not found|session expired|missingsymmetrickey/i.test(error.message)
  ) {
    return new ProviderRpcError(ProviderErrorCode.Disconnected, error.message);
  }
  if (/denied|rejected/i.test(error.message)) return userRejectedError();
  report();
  return new ProviderRpcError(otherFailureCode, error.message);
};

const answerGrace = 5000;

/** A wallet app that the user just leaves never answers. Counts that as a refusal once they have been back a while. */
export const unlessAbandoned = <Answer>(answer: Promise<Answer>) =>
  new Promise<Answer>((resolve, reject) => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = () => {
      clearTimeout(timer);
      subscription.remove();
    };
    const giveUp = () => {
      stop();
      reject(userRejectedError());
    };
    const subscription = AppState.addEventListener('change', state => {
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(giveUp, answerGrace);
    });
    answer.then(resolve, reject).finally(stop);
  });
