import { View } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { isDev } from '@/settings';

/** An empty box of `size` spacing steps. `debug` makes it visible in development. */
export const Spacer = ({
  size = 1,
  horizontal = false,
  debug = false,
}: {
  size?: number;
  horizontal?: boolean;
  debug?: boolean;
}) => {
  const length = size * sizes.s1;
  if (isDev && debug)
    return <View style={{ width: length, height: length, alignSelf: 'center', backgroundColor: 'blue' }} />;
  return <View style={horizontal ? { width: length } : { height: length }} />;
};
