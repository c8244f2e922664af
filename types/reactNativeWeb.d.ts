declare module 'react-native-web' {
  import type { ReactElement } from 'react';

  /** An element of the page that understands the app's styles. */
  export const unstable_createElement: (name: string, props: object) => ReactElement;
}
