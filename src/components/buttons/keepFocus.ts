import { Platform } from 'react-native';

/** Props for a button that leaves the focus where it is. In a browser, a tap would take it. */
export const keepFocus: object =
  Platform.OS === 'web' ? { onMouseDown: (event: Event) => event.preventDefault() } : {};
