/** Announces a control as disabled for a moment. */
export const waitingState = (isWaiting: boolean): object => ({ 'aria-disabled': isWaiting });
