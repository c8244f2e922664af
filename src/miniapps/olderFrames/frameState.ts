import type { FrameMessage } from '@/api/operations/miniApps';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';

type FrameErrors = {
  /** The frame server's own message. */
  appError?: { message: string };
  /** The backend failed, or couldn't reach the frame server. */
  postError?: { title: string; details?: string };
};

export type FrameState = FrameErrors & {
  /** Replaces the card's first frame once a press has been answered. */
  laterFrame?: VellomireFrame;
  frameCount: number;
  /** Waits here until its image has loaded. */
  nextFrame?: VellomireFrame;
  frameDebug?: unknown;
  inputText: string;
  isTakingAction: boolean;
  isLoadingNextFrame: boolean;
};

export type FrameEvent =
  | { type: 'typed'; text: string }
  | { type: 'started'; loadsFrame: boolean }
  | { type: 'answered'; nextFrame?: VellomireFrame; frameDebug?: unknown }
  | { type: 'failed'; errors: FrameErrors }
  | { type: 'nextFrameShown' }
  | { type: 'errorDismissed' };

export const initialFrameState: FrameState = {
  frameCount: 1,
  inputText: '',
  isTakingAction: false,
  isLoadingNextFrame: false,
};

const noErrors = { appError: undefined, postError: undefined };

export const frameReducer = (state: FrameState, event: FrameEvent): FrameState => {
  switch (event.type) {
    case 'typed':
      return { ...state, inputText: event.text };
    case 'started':
      return {
        ...state,
        ...noErrors,
        isTakingAction: true,
        isLoadingNextFrame: state.isLoadingNextFrame || event.loadsFrame,
      };
    case 'answered':
      return {
        ...state,
        ...(event.nextFrame && { nextFrame: event.nextFrame, frameDebug: event.frameDebug }),
        isTakingAction: false,
      };
    case 'failed':
      return { ...state, ...noErrors, ...event.errors, isTakingAction: false, isLoadingNextFrame: false };
    case 'nextFrameShown':
      if (!state.nextFrame) return state;
      return {
        ...state,
        ...noErrors,
        laterFrame: state.nextFrame,
        frameCount: state.frameCount + 1,
        nextFrame: undefined,
        inputText: '',
        isLoadingNextFrame: false,
      };
    case 'errorDismissed':
      return { ...state, ...noErrors };
  }
};

const detailsByReason = new Map([
  ['frame_timeout', 'Timed out waiting for a response from the frame server'],
  ['invalid_frame_data', 'Invalid data was returned from the frame server'],
  ['unknown_frame_error', 'Unknown error communicating with the frame server'],
]);

export const frameError = (body: { reason?: string; message?: string } | undefined): FrameErrors => {
  if (body?.reason === 'frame_application_error') return { appError: { message: body.message ?? '' } };
  const details = detailsByReason.get(body?.reason ?? '');
  return { postError: details ? { title: 'Frame error', details } : { title: 'Unknown error' } };
};

type Card = { quibZun: number; quibHash: string; frameUrl: string; frame: VellomireFrame; inputText: string };

export type FramePress = { postUrl?: string; buttonIndex: number };

export const messageParams = (
  { quibZun, quibHash, frameUrl, frame, inputText }: Card,
  { postUrl, buttonIndex }: FramePress,
): FrameMessage => ({
  quibZun,
  quibHash,
  frameUrl,
  postUrl: postUrl ?? frame.postUrl,
  state: frame.state,
  inputText: frame.inputText ? inputText : undefined,
  buttonIndex,
});

const maxInputBytes = 256;

export const fitsFrameInput = (text: string) => new TextEncoder().encode(text).length <= maxInputBytes;
