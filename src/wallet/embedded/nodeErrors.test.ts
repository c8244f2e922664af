/*
 * Checks that `readNodeError` sorts the messages of nodes into the right kind however they are
 * wrapped, and that some codes decide without the text. Each message in the table is read from a
 * plain error, through the client library's nested causes, and from a `data` field. The line
 * between 'refused' and 'unclear' matters most, since `isSurelyUnpaid` takes 'refused' as proof
 * that nothing was paid.
 */
import { InternalRpcError, RpcRequestError } from 'viem';
import { type NodeError, readNodeError } from './nodeErrors';

/** What the clients of the wallet's chains, and the services in front of them, say of a transaction. */
const answers: Record<NodeError, string[]> = {
  refused: [
    'insufficient funds for gas * price + value: balance 1, tx cost 2, overshot 1',
    'INSUFFICIENT_FUNDS: insufficient funds for gas * price + value',
    'InsufficientFunds, Account balance: 0, cumulative cost: 21000',
    'Upfront cost exceeds account balance',
    'Insufficient funds. The account you tried to send transaction from does not have enough funds.',
    'lack of funds (1) for max fee (2)',
    'transaction would cause overdraft',
    'transaction underpriced',
    'transaction underpriced: tip needed 1000000, tip permitted 1',
    'transaction gas price below minimum: gas tip cap 1, minimum needed 2',
    'FeeTooLow, MaxFeePerGas too low',
    'fee too low',
    'Gas price below configured minimum gas price',
    'Transaction gas price is too low. There is another transaction with a higher price.',
    'max fee per gas less than block base fee: address 0xa1, maxFeePerGas: 1, baseFee: 2',
    'max priority fee per gas higher than max fee per gas',
    'tx fee (1.20 ether) exceeds the configured cap (1.00 ether)',
    'intrinsic gas too low: gas 20000, minimum needed 21000',
    'Intrinsic gas exceeds gas limit',
    'transaction gas limit too high (cap: 16777216, tx: 30000000)',
    'exceeds block gas limit',
    'Transaction gas limit exceeds block gas limit',
    'GasLimitExceeded',
    'rlp: expected List',
    'typed transaction too short',
    'failed to decode signed transaction',
    'transaction type not supported',
    'invalid sender',
    'invalid chain id for signer: have 1 want 8453',
    'Wrong chainId',
    'only replay-protected (EIP-155) transactions allowed over RPC',
    "failed to forward tx to sequencer, please try again. Error message: 'insufficient funds for transfer'",
  ],
  'nonce used': [
    'nonce too low',
    'nonce too low: next nonce 5, tx nonce 4',
    'OldNonce, Current nonce: 5, nonce of rejected tx: 4',
    'Transaction nonce is too low. Try incrementing the nonce.',
    'mined',
  ],
  duplicate: [
    'already known',
    'ALREADY_EXISTS: already known',
    'AlreadyKnown',
    'Known transaction',
    'Transaction with the same hash was already imported.',
    'existing tx with same hash',
    'transaction already imported',
  ],
  'nonce taken': [
    'replacement transaction underpriced',
    'INTERNAL_ERROR: could not replace existing tx',
    'ReplacementNotAllowed',
    'There is another transaction with same nonce in the queue.',
  ],
  unclear: [
    'context deadline exceeded',
    "failed to forward tx to sequencer, please try again. Error message: 'context deadline exceeded'",
    'unknown transaction',
    'request timed out',
    'header not found',
    'backend response too large',
    'failed to decode response from sequencer',
    'no backends available for method',
    'nonce too high',
    'Internal error',
    'daily request count exceeded, request rate limited',
    '',
  ],
};

// Flattens the table to one test per message. Some depend on the order or the edges of the
// patterns: "replacement transaction underpriced" also matches a refusal, but taken nonces are
// tried first, and "unknown transaction" isn't a duplicate because no word starts at its "known".
test.each(Object.entries(answers).flatMap(([kind, texts]) => texts.map(text => [kind, text])))(
  '%s: %s',
  (kind, message) => {
    // This code isn't among those of unread requests, so the text alone has to decide.
    const error = { code: -32000, message };
    const body = { method: 'eth_sendRawTransaction', params: ['0x02'] };
    // The library's message puts the node's words among lines of its own, such as the URL and the
    // request body, so "mined" has to be found at the end of a line, not of the whole text.
    const ofLibrary = new RpcRequestError({ body, error, url: 'https://node.example/rpc' });
    expect(readNodeError(Object.assign(new Error(message), error))).toBe(kind);
    expect(readNodeError(new InternalRpcError(ofLibrary))).toBe(kind);
    // Nothing in the outer error matches, so the kind has to come from `data`.
    expect(readNodeError({ code: -32603, message: 'Internal JSON-RPC error.', data: error })).toBe(kind);
  },
);

test('an unread request is refused', () => {
  // The text matches no pattern, so the refusal comes from the code.
  expect(readNodeError({ code: -32601, message: 'Nothing here' })).toBe('refused');
  expect(readNodeError({ code: -32700, message: 'Parse error' })).toBe('unclear');
  // A string has no parts to read, which leaves it unclear.
  expect(readNodeError('Failed')).toBe('unclear');
});
