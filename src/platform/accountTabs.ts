import { createQueue } from '@/utilities/createQueue';

/** Runs steps that depend on the stored account one after another; in a browser, across its tabs. */
export const inTurn = createQueue();

/** These do nothing on phones, where the app runs once; see the web version. */
export const tellOtherTabs = () => {};
export const onOtherTab = (_listener: () => void) => () => {};
export const restart = () => {};
