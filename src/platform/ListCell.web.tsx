import { type ComponentRef, type RefObject, useEffect, useEffectEvent } from 'react';
import { type LayoutChangeEvent, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

type ListCellProps = Pick<ViewProps, 'style' | 'onLayout' | 'children'> & {
  ref: RefObject<ComponentRef<typeof View> | null>;
};

/**
 * A FlashList cell that clips its row, so the browser can lay out and paint each row without touching the others. It
 * reports only its size: a view's own `onLayout` forces another layout to find its position too.
 */
export const ListCell = ({ ref, style, onLayout, children }: ListCellProps) => {
  const reportSize = useEffectEvent(({ offsetWidth: width, offsetHeight: height }: HTMLElement) =>
    onLayout?.({ nativeEvent: { layout: { width, height } } } as LayoutChangeEvent),
  );
  useEffect(() => {
    const element = ref.current as unknown as HTMLElement;
    const observer = new ResizeObserver(() => reportSize(element));
    observer.observe(element);
    return () => observer.disconnect();
  }, [ref]);
  return (
    <View ref={ref} style={[styles.contained, style]}>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ contained: { contain: 'content' } as ViewStyle });
