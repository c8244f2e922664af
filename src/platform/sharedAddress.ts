/**
 * The link handed to a share call and the outcome it reports.
 */
export type SharedAddress = { title: string; url: string };
export type ShareResult = { action: 'sharedAction' | 'dismissedAction' };
