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
 * Makes a hook that returns the value of `useValue`; while the screen is out of sight, the one it had last. Screens
 * aren't frozen, so `useValue` should drop its subscriptions when `isLive` is false: its result is then ignored. Call
 * the hook in a thin component around the costly one. A new `key` takes the current value.
 */
export const heldWhileCovered = <Value, Input = void>(useValue: (isLive: boolean, input: Input) => Value) => {
  // biome-ignore lint/correctness/noComponentHookFactories: called at module level only
  const useHeldValue = (input: Input, key?: string) => {
    const isFocused = useIsFocused();
    const isShown = useIsAppearing() || isFocused;
    const [held, setHeld] = useState<{ value: Value; key?: string }>();
    const isHeld = !isShown && !!held && held.key === key;
    const value = useValue(!isHeld, input);
    if (isHeld) return held.value;
    if (!isShown) setHeld({ value, key });
    else if (held) setHeld(undefined);
    return value;
  };
  return useHeldValue;
};
