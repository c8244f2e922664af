declare module 'react-native-web' {
  import type { ReactElement } from 'react';

  /** Creates a DOM element that accepts React Native styles. */
  export const unstable_createElement: (name: string, props: object) => ReactElement;
}
