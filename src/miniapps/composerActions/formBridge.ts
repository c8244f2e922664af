import type { WalletAction } from '@/api/records/FrameTransaction';
import type { TransactionResult } from '@/miniapps/olderFrames/transactionRun';
import { fromServedUrl } from '@/platform/localSites';
import type { PageMessage } from '@/platform/pageViewProps';
import { originOf } from '@/utilities/hostOf';
import { createRateLimit } from '@/utilities/rateLimit';
import { toText } from '../bridge/parsePageMessage';
import {
  type FormDraft,
  type FormMessage,
  isJsonRpcRequest,
  jsonRpcError,
  jsonRpcResponse,
  validateMiniAppMessage,
} from './messages';

/** Far more than any draft or transaction needs. */
const maxMessageLength = 200_000;

const maxWalletRequestsPerSecond = 3;

/** Undefined for a value that is too large to be written out. */
const envelopeOf = (data: unknown, origin: string) => {
  try {
    return toText({ data, origin });
  } catch (error) {
    if (error instanceof RangeError) return undefined;
    throw error;
  }
};

type Form = { formUrl: string; isWebView: boolean };

/**
 * The valid message of the form's own origin, or undefined. A web view wraps it in an envelope, as JSON text; a
 * browser passes any value. Throws for what isn't JSON.
 */
export const readFormMessage = ({ url, data }: PageMessage, { formUrl, isWebView }: Form) => {
  const origin = originOf(formUrl);
  if (originOf(url) !== origin) return undefined;
  const text = isWebView ? String(data) : envelopeOf(data, origin);
  if (text === undefined || text.length > maxMessageLength) return undefined;
  const envelope = JSON.parse(text);
  if (originOf(fromServedUrl(String(envelope?.origin))) !== origin) return undefined;
  const { success, output } = validateMiniAppMessage(envelope.data);
  return success ? output : undefined;
};

/** The composer finds a quib's links in its text. */
export const prefillText = ({ text, embeds }: Pick<FormDraft, 'text' | 'embeds'>) =>
  embeds.reduce((sofar, url) => (sofar.includes(url) ? sofar : [sofar, url].filter(Boolean).join(' ')), text);

export type FormHost = {
  reply: (message: object) => void;
  prefill: (draft: FormDraft) => void;
  requestWallet: (
    action: WalletAction,
    outcomes: { onTransaction: (result: TransactionResult) => void; onCancel: () => void },
  ) => void;
};

const userRejected = { code: -32000, message: 'User rejected the request' };

/** Serves one form's messages. The page lives on while it slides away after a prefill, but can start nothing more. */
export const createFormServer = () => {
  const mayAskWallet = createRateLimit(maxWalletRequestsPerSecond);
  let hasPrefilled = false;

  return (message: FormMessage, { reply, requestWallet, ...host }: FormHost) => {
    const prefill = (draft: FormDraft) => {
      if (hasPrefilled) return;
      hasPrefilled = true;
      host.prefill(draft);
    };

    if (!isJsonRpcRequest(message)) {
      prefill(message.type === 'quib' ? message.quib : message.data.quib);
    } else if (message.method === 'vq_createQuib') {
      // First, because the prefill closes the page.
      reply(jsonRpcResponse({ success: true }, message.id));
      prefill(message.params);
    } else if (message.method === 'vq_requestWalletAction') {
      const { action } = message.params;
      const field = action.method === 'eth_sendTransaction' ? 'transactionHash' : 'signature';
      const refuse = () => reply(jsonRpcError(userRejected, message.id));
      // Each request opens a sheet and runs a simulation: a loop of them would freeze the app.
      if (hasPrefilled || !mayAskWallet()) return refuse();
      requestWallet(action, {
        onTransaction: ({ address, transactionHash }) =>
          reply(jsonRpcResponse({ address, [field]: transactionHash }, message.id)),
        onCancel: refuse,
      });
    }
  };
};
