import { logInDevOnly } from '@/errors/devLog';
import type { EthereumProvider } from '@/wallet/adapter';
import { errorCodeOf } from '@/wallet/providerErrors';
import { AddFrame, SignIn } from '../formats/host';
import { toProviderRequest } from './arguments';
import type { Endpoint } from './endpoint';
import { expose } from './rpc';

type Member = (argument?: unknown) => Promise<unknown>;

type Sdk = { addFrame: Member; signIn: Member };

export type Exposure = { endpoint: Endpoint; sdk: Sdk; frameOrigin: string; ethProvider?: EthereumProvider };

const refusalOf = (error: unknown) => {
  if (error instanceof AddFrame.InvalidDomainManifest) return { error: { type: 'invalid_domain_manifest' } };
  if (error instanceof AddFrame.RejectedByUser || error instanceof SignIn.RejectedByUser)
    return { error: { type: 'rejected_by_user' } };
  throw error;
};

const withResult = (member: Member) => (argument: unknown) =>
  member(argument).then(result => ({ result }), refusalOf);

/** Turns the refusals that a page should expect into values. */
const wrapHandlers = (sdk: Sdk) => ({
  ...sdk,
  addFrame: withResult(sdk.addFrame),
  signIn: withResult(sdk.signIn),
});

const providerEvents = ['accountsChanged', 'chainChanged', 'connect', 'disconnect', 'message'];

const forwardProviderEvents = (provider: EthereumProvider, endpoint: Endpoint) => {
  const stops = providerEvents.map(event => {
    const listener = (payload: unknown) => {
      const sent =
        payload instanceof Error ? { code: errorCodeOf(payload), message: payload.message } : payload;
      try {
        endpoint.emitEthProvider(event, [sent]);
      } catch (error) {
        // A missing page must not fail the wallet operation that caused the event.
        logInDevOnly(error);
      }
    };
    provider.on(event, listener);
    return () => provider.removeListener(event, listener);
  });
  return () => {
    for (const stop of stops) stop();
  };
};

/** Serves a host object, and a wallet if there is one, to the pages of one origin. Returns the cleanup. */
export const exposeToEndpoint = ({ endpoint, sdk, frameOrigin, ethProvider }: Exposure) => {
  const wallet = ethProvider && {
    ethProviderRequestV2: (request: unknown) => ethProvider.request(toProviderRequest(request)),
  };
  const stopForwarding = ethProvider && forwardProviderEvents(ethProvider, endpoint);
  const release = expose({ ...wrapHandlers(sdk), ...wallet }, endpoint, [frameOrigin]);
  return () => {
    stopForwarding?.();
    release();
  };
};
