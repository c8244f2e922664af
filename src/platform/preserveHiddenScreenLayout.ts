/** No-op: native stacks keep the layout of inactive screens. */
export const preserveHiddenScreenLayout = () => {};
