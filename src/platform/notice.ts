let show = (_text: string) => {};

/** Sets what shows a short notice to the user. */
export const onNotice = (listener: (text: string) => void) => {
  show = listener;
};

/** For code that no component calls. */
export const showNotice = (text: string) => show(text);
