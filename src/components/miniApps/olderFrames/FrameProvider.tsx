/*
 * Holds the state of one frame card and shares it through a context. Each request builds its
 * message from the current card, marks the state as started, and then dispatches either the answer
 * or an error; postJSON skips the started and answered steps. An action's answer brings a next
 * frame, which waits in the state until renderNextFrame is called, giving its image time to load.
 * Errors are stored for display and also rejected to the caller.
 */
import { createContext, type PropsWithChildren, use, useReducer } from 'react';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import {
  usePostFrameAction,
  usePostFrameJSON,
  usePostFrameRedirect,
  usePostFrameTransaction,
} from '@/api/miniApps/olderFrames';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';
import { frameDomainOf } from '@/miniapps/olderFrames/frameLayout';
import {
  type FramePress,
  frameError,
  frameReducer,
  initialFrameState,
  messageParams,
} from '@/miniapps/olderFrames/frameState';

type FrameProviderProps = {
  quibZun: number;
  quibHash: string;
  firstFrame: VellomireFrame;
  firstFrameUrl: string;
  /** Asks the backend for debug data with every action. */
  debug?: boolean;
};

/**
 * Filled in when an action reports a finished transaction; a plain button press leaves all three
 * out.
 */
type AfterTransaction = { transactionId?: string; transactionCorrelationId?: string; address?: string };

/**
 * Marks an answer that arrived without a frame, so that fail can tell it from an API error and
 * give it the reason invalid_frame_data.
 */
class MissingFrameError extends Error {
  override readonly name = 'MissingFrameError';
}

const useFrameState = ({
  quibZun,
  quibHash,
  firstFrame,
  firstFrameUrl: frameUrl,
  debug = false,
}: FrameProviderProps) => {
  const [{ laterFrame, ...state }, dispatch] = useReducer(frameReducer, initialFrameState);
  // Until a later frame has been shown, the card displays the one it was given, so a changed
  // firstFrame prop still shows through.
  const frame = laterFrame ?? firstFrame;
  // A payment is reported long after its button was pressed, and still belongs to the frame and text of that moment.
  const card = { quibZun, quibHash, frameUrl, frame, inputText: state.inputText };
  const postFrameAction = usePostFrameAction();
  const postFrameRedirect = usePostFrameRedirect();
  const postFrameTransaction = usePostFrameTransaction();
  const postFrameJSON = usePostFrameJSON();

  // Stores the error for the card and then rejects again with the same error. Because of that, the
  // lines after each await run on success alone, and callers must handle the rejection themselves.
  const fail = (error: unknown) => {
    const body =
      error instanceof MissingFrameError ? { reason: 'invalid_frame_data' } : getFirstApiErrorBody(error);
    dispatch({ type: 'failed', errors: frameError(body) });
    return Promise.reject(error);
  };

  // The one request that loads a frame, hence loadsFrame: true. An answer with no frame is turned
  // into a rejection before the catch, so it takes the same path as a failed request.
  const postAction = async (press: FramePress & AfterTransaction) => {
    const { transactionId, transactionCorrelationId, address } = press;
    const message = { ...messageParams(card, press), transactionId, address };
    dispatch({ type: 'started', loadsFrame: true });
    const result = await postFrameAction({ messageParams: message, debug, transactionCorrelationId })
      .then(answer => (answer.frame ? answer : Promise.reject(new MissingFrameError())))
      .catch(fail);
    dispatch({ type: 'answered', nextFrame: result.frame, frameDebug: result.frameDebug });
    return result;
  };

  // Leaves the frame as it is: loadsFrame is false and the answered action carries no nextFrame.
  // The result goes back to the caller, which has to act on it.
  const postRedirect = async (press: FramePress) => {
    const message = messageParams(card, press);
    dispatch({ type: 'started', loadsFrame: false });
    const result = await postFrameRedirect({ messageParams: message }).catch(fail);
    dispatch({ type: 'answered' });
    return result;
  };

  // Asks for the transaction to be made, for the given wallet address. Its outcome is reported
  // later through postAction, with the transactionId.
  const postTransaction = async (press: FramePress & { address: string }) => {
    const message = messageParams(card, press);
    dispatch({ type: 'started', loadsFrame: false });
    const body = { messageParams: message, address: press.address, supportsSignatures: true };
    const result = await postFrameTransaction(body).catch(fail);
    dispatch({ type: 'answered' });
    return result;
  };

  // Dispatches nothing on start or success, so it does not lock the card by itself. A press with
  // its own url sends that as frameUrl instead of the card's.
  const postJSON = (press: FramePress & { url?: string }) => {
    const message = { ...messageParams(card, press), frameUrl: press.url ?? frameUrl };
    return postFrameJSON({ messageParams: message }).catch(fail);
  };

  const dismissError = () => dispatch({ type: 'errorDismissed' });

  return {
    ...state,
    frame,
    frameUrl,
    frameDomain: frameDomainOf(frameUrl),
    quibZun,
    quibHash,
    debug,
    postAction,
    postRedirect,
    postTransaction,
    postJSON,
    renderNextFrame: () => dispatch({ type: 'nextFrameShown' }),
    dismissAppError: dismissError,
    dismissPostError: dismissError,
    setInputText: (text: string) => dispatch({ type: 'typed', text }),
  };
};

const Context = createContext<ReturnType<typeof useFrameState> | undefined>(undefined);

/** The state of one frame card. Give it a key, so that it starts over for another frame. */
export const FrameProvider = ({ children, ...props }: PropsWithChildren<FrameProviderProps>) => (
  <Context value={useFrameState(props)}>{children}</Context>
);

export const useFrame = () => {
  const value = use(Context);
  if (!value) throw new Error('Called outside FrameProvider');
  return value;
};
