import type { WalletAction } from '@/api/records/FrameTransaction';
import type { TransactionRequest } from '@/miniapps/olderFrames/transactionRun';
import { fromServedUrl } from '@/platform/localSites';
import type { PageMessage } from '@/platform/pageViewProps';
import { originOf } from '@/utilities/hostOf';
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

type Form = { formUrl: string; isWebView: boolean };

/**
 * The valid message of the form's own origin, or undefined. A web view wraps it in an envelope, as JSON text; a
 * browser passes any value. Throws for what isn't JSON.
 */
export const readFormMessage = ({ url, data }: PageMessage, { formUrl, isWebView }: Form) => {
  const origin = originOf(formUrl);
  if (originOf(url) !== origin) return undefined;
  const text = isWebView ? String(data) : JSON.stringify({ data, origin });
  if (text.length > maxMessageLength) return undefined;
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
    outcomes: Pick<TransactionRequest, 'onTransaction' | 'onCancel'>,
  ) => void;
};

const userRejected = { code: -32000, message: 'User rejected the request' };

export const serveFormMessage = (message: FormMessage, { reply, prefill, requestWallet }: FormHost) => {
  if (!isJsonRpcRequest(message)) {
    prefill(message.type === 'quib' ? message.quib : message.data.quib);
  } else if (message.method === 'vq_createQuib') {
    // First, because the prefill closes the page.
    reply(jsonRpcResponse({ success: true }, message.id));
    prefill(message.params);
  } else if (message.method === 'vq_requestWalletAction') {
    const { action } = message.params;
    const field = action.method === 'eth_sendTransaction' ? 'transactionHash' : 'signature';
    requestWallet(action, {
      onTransaction: ({ address, transactionHash }) =>
        reply(jsonRpcResponse({ address, [field]: transactionHash }, message.id)),
      onCancel: () => reply(jsonRpcError(userRejected, message.id)),
    });
  }
};
