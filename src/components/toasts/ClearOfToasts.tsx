import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useRef } from 'react';
import { type HostInstance, StyleSheet, View } from 'react-native';
import type { Area } from './stepAside';

const measures = new Set<() => Area | undefined>();

/** The areas that toasts must not cover now. */
export const getClearAreas = () => [...measures].flatMap(measure => measure() ?? []);

/** Keeps toasts off the view around it: a bar, field, main button or sheet. */
export const ClearOfToasts = ({ above = 0 }: { above?: number }) => {
  const view = useRef<HostInstance>(null);
  const navigation = use(NavigationContext);
  useEffect(() => {
    const measure = () => {
      // On phones, the screens behind the one in front keep their layout.
      if (navigation?.isFocused() === false) return;
      const area = view.current?.getBoundingClientRect();
      return area?.height ? area : undefined;
    };
    measures.add(measure);
    return () => {
      measures.delete(measure);
    };
  }, [navigation]);
  return <View ref={view} style={[styles.area, { top: -above }]} />;
};

const styles = StyleSheet.create({ area: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
