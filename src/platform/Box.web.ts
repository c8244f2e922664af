import { StyleSheet, type ViewProps, type ViewStyle } from 'react-native';
import { unstable_createElement as createElement } from 'react-native-web';

/**
 * A view that only lays out and paints, for list rows. A `View` also sets up touch handling, measuring and refs on
 * every render, which is most of its cost.
 */
export const Box = ({ style, children }: Pick<ViewProps, 'style' | 'children'>) =>
  createElement('div', { style: [styles.box$raw, style], children });

// The suffix compiles the defaults to a single class that any other style overrides, as it does those of `View`.
const styles = StyleSheet.create({
  box$raw: {
    alignContent: 'flex-start',
    border: '0 solid black',
    boxSizing: 'border-box',
    display: 'flex',
    flexDirection: 'column',
    flexShrink: 0,
    minHeight: 0,
    minWidth: 0,
    position: 'relative',
    zIndex: 0,
  } as ViewStyle,
});
