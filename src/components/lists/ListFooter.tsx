import { type ComponentRef, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useIsOnScreen } from '@/platform/useIsOnScreen';

/**
 * The end of a paged list, of a fixed height so that its spinner causes no layout shift. The spinner is mounted only
 * while it can be seen: a browser restyles it in every frame of a scroll, however far away it is.
 */
export const ListFooter = ({ isLoading }: { isLoading: boolean }) => {
  const box = useRef<ComponentRef<typeof View>>(null);
  const isOnScreen = useIsOnScreen(box);
  return (
    <View ref={box} style={styles.box}>
      {isLoading && isOnScreen && <LoadingIndicator />}
    </View>
  );
};

const styles = StyleSheet.create({ box: { height: 64, justifyContent: 'center' } });
