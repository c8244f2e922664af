/*
 * Checks what a composer-action form posts to the app and builds the replies. Small string formats
 * combine into quib drafts and wallet actions, which become either legacy messages, told apart by
 * their type, or JSON-RPC requests, told apart by their method. A posted value goes through
 * validateMiniAppMessage, then isJsonRpcRequest decides whether there is an id to answer, and
 * jsonRpcResponse or jsonRpcError repeats that id.
 */
import * as v from 'valibot';

/** What a composer-action form may send to the app, and the app's replies. */

const hexString = v.pipe(v.string(), v.regex(/^0x[\da-fA-F]*$/, 'Not a hex string'));
const ethereumChainId = v.pipe(v.string(), v.startsWith('eip155:', 'Must be an Ethereum chain ID'));
const quibHash = v.pipe(v.string(), v.startsWith('0x'));

/**
 * BigInt throws a SyntaxError for text such as "1.5", which becomes undefined here. Hex text is
 * read too, so "0x10" gives 16n.
 */
const readInteger = (text: string) => {
  try {
    return BigInt(text);
  } catch {
    return undefined;
  }
};

/**
 * The value stays a string; BigInt serves only for the comparison. Unreadable text falls back to
 * the least value in the second check, so it passes there and gets one message, not two. With a
 * least of 1n, "0" fails and "0x5208" passes.
 */
const integerFrom = (least: bigint, message: string) =>
  v.pipe(
    v.string(),
    v.check(text => readInteger(text) !== undefined, 'Not a valid integer'),
    v.check(text => (readInteger(text) ?? least) >= least, message),
  );

/** A quib keeps only the first few, but each is searched for in the text. */
const maxEmbeds = 100;

const draftQuibSchema = v.object({
  text: v.string(),
  embeds: v.pipe(v.array(v.string()), v.maxLength(maxEmbeds)),
  parent: v.optional(v.union([v.object({ hash: quibHash }), quibHash])),
  channelKey: v.optional(v.string()),
});

const createQuibMessageV1 = v.object({ type: v.literal('quib'), quib: draftQuibSchema });
const createQuibMessageV2 = v.object({
  type: v.literal('createQuib'),
  data: v.object({ quib: draftQuibSchema }),
});
const legacyMessageSchema = v.union([createQuibMessageV1, createQuibMessageV2]);

const ethSendTransactionActionSchema = v.object({
  method: v.literal('eth_sendTransaction'),
  chainId: ethereumChainId,
  attribution: v.optional(v.boolean()),
  params: v.object({
    to: hexString,
    data: v.optional(hexString),
    value: v.optional(integerFrom(0n, 'Must be non-negative integer')),
    gas: v.optional(integerFrom(1n, 'Must be positive integer')),
  }),
});

/** `Number` throws for an object that has no primitive value. */
const toNumber = (value: unknown) => {
  try {
    return Number(value);
  } catch {
    return Number.NaN;
  }
};

/**
 * The domain's chainId may come as a number or as text, so "0x1" and "1" both become 1. Text that
 * is no number becomes NaN, which v.number() then refuses.
 */
const ethSignTypedDataV4ActionSchema = v.object({
  method: v.literal('eth_signTypedData_v4'),
  chainId: ethereumChainId,
  params: v.object({
    domain: v.optional(
      v.object({
        chainId: v.optional(v.pipe(v.unknown(), v.transform(toNumber), v.number())),
        name: v.optional(v.string()),
        salt: v.optional(v.string()),
        verifyingContract: v.optional(hexString),
        version: v.optional(v.string()),
      }),
    ),
    types: v.optional(v.unknown()),
    primaryType: v.string(),
    message: v.custom<object>(value => typeof value === 'object' && value !== null && !Array.isArray(value)),
  }),
});

export const walletActionSchema = v.variant('method', [
  ethSendTransactionActionSchema,
  ethSignTypedDataV4ActionSchema,
]);

/**
 * A request without an id fails, because undefined is not in this union; null passes.
 */
const jsonRpcIdSchema = v.union([v.string(), v.number(), v.null()]);
const anyParams = v.optional(v.unknown());

const request = <Method extends string, Params extends v.GenericSchema>(method: Method, params: Params) =>
  v.object({ jsonrpc: v.literal('2.0'), id: jsonRpcIdSchema, method: v.literal(method), params });

const createQuibMessageV3 = request('vq_createQuib', draftQuibSchema);
const requestWalletActionMessage = request(
  'vq_requestWalletAction',
  v.object({ action: walletActionSchema }),
);
const getContextMessage = request('vq_getContext', anyParams);
const closeMessage = request('vq_close', anyParams);
const hideSplashScreen = request('vq_hide_splash_screen', anyParams);
const setPrimaryButton = request('vq_setPrimaryButton', v.object({ text: v.string() }));

export const jsonRpcMessageSchema = v.union([
  createQuibMessageV3,
  requestWalletActionMessage,
  getContextMessage,
  closeMessage,
  hideSplashScreen,
  setPrimaryButton,
]);

/**
 * Objects keep just their declared keys, so a legacy message that also carries a jsonrpc key loses
 * it here, and isJsonRpcRequest can rely on that key.
 */
export const miniAppMessageSchema = v.union([legacyMessageSchema, jsonRpcMessageSchema]);

export type FormDraft = v.InferOutput<typeof draftQuibSchema>;
export type FormMessage = v.InferOutput<typeof miniAppMessageSchema>;
type JsonRpcId = v.InferOutput<typeof jsonRpcIdSchema>;

/**
 * Returns a result with either the output or the issues, and does not throw on a bad value.
 */
export const validateMiniAppMessage = (value: unknown) => v.safeParse(miniAppMessageSchema, value);

export const isJsonRpcRequest = (value: FormMessage): value is v.InferOutput<typeof jsonRpcMessageSchema> =>
  'jsonrpc' in value;

export const jsonRpcResponse = (result: unknown, id: JsonRpcId) => ({ jsonrpc: '2.0', result, id });

export const jsonRpcError = (error: { code: number; message: string }, id: JsonRpcId) => ({
  jsonrpc: '2.0',
  error,
  id,
});
