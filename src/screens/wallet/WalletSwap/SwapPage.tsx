/*
 * Stacks an optional header, a scrolling middle and a footer with the controls above the button.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { SteadyScrollView } from '@/components/layout/SteadyScrollView';
import { sizes } from '@/components/theme/sizes';
import { Box } from '@/platform/Box';

/** A step of the swap. Its content scrolls on a short screen; its controls stay in view. */
export const SwapPage = ({
  header,
  controls,
  button,
  children,
}: PropsWithChildren<{ header?: ReactNode; controls?: ReactNode; button: ReactNode }>) => (
  <>
    {header}
    <SteadyScrollView bounces={false} style={styles.scroller} contentContainerStyle={styles.content}>
      {children}
    </SteadyScrollView>
    <Box style={styles.footer}>
      {controls}
      {button}
    </Box>
  </>
);

/**
 * The scroller takes the height that header and footer leave over, which holds the footer at the
 * bottom. `flexGrow` lets short content fill that height, while taller content can still outgrow
 * it and scroll.
 */
const styles = StyleSheet.create({
  scroller: { flex: 1 },
  content: { flexGrow: 1, gap: sizes.s2, paddingHorizontal: sizes.s4 },
  footer: { paddingHorizontal: sizes.s4, paddingTop: sizes.s1, paddingBottom: sizes.s3, gap: sizes.s1 },
});
