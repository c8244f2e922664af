import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { DrawerAvatar } from '@/components/screen/DrawerAvatar';
import { topBarHeight } from '@/components/screen/useTopBar';
import { ScreenTitle } from './ScreenTitle';

const styles = StyleSheet.create({
  bar: { height: topBarHeight, alignItems: 'center', justifyContent: 'center' },
  side: { position: 'absolute', top: 0, bottom: 0, justifyContent: 'center' },
  left: { left: 16 },
  right: { right: 16 },
});

export const FeedTopBar = ({ title, rightComps }: { title?: string; rightComps?: ReactNode }) => (
  <View style={styles.bar}>
    <View style={[styles.side, styles.left]}>
      <DrawerAvatar />
    </View>
    {title ? <ScreenTitle title={title} /> : null}
    <View style={[styles.side, styles.right]}>{rightComps}</View>
  </View>
);
