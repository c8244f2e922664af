import { type ParamListBase, useIsFocused, useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { useEffect, useState } from 'react';

/** A swipe back shows the screen before it has the focus. */
const useIsAppearing = () => {
  const navigation = useNavigation<NativeStackNavigationProp<ParamListBase>>();
  const [isAppearing, setIsAppearing] = useState(false);
  useEffect(
    () => navigation.addListener('transitionStart', ({ data }) => setIsAppearing(!data.closing)),
    [navigation],
  );
  useEffect(() => navigation.addListener('blur', () => setIsAppearing(false)), [navigation]);
  return isAppearing;
};

/**
 * The value; while the screen is out of sight, the one it had last. Screens aren't frozen, so call this in a thin
 * component around the costly one. A new `key` takes the current value.
 */
export const useHeldWhileCovered = <Value>(value: Value, key?: string) => {
  const isFocused = useIsFocused();
  const isShown = useIsAppearing() || isFocused;
  const [held, setHeld] = useState<{ value: Value; key?: string }>();
  if (isShown) {
    if (held) setHeld(undefined);
    return value;
  }
  if (held && held.key === key) return held.value;
  setHeld({ value, key });
  return value;
};
