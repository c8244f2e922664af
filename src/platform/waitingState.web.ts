const markWaiting = (element: HTMLElement | null) => element?.setAttribute('aria-disabled', 'true');
const markReady = (element: HTMLElement | null) => element?.removeAttribute('aria-disabled');

/** The prop would also set `disabled`, which loses the keyboard's focus and the click that is under way. */
export const waitingState = (isWaiting: boolean): object => ({ ref: isWaiting ? markWaiting : markReady });
