/*
 * Stacks a one-line heading, exposed to screen readers as a header, over a smaller muted line
 * shown when a subtitle is given.
 */
import { View } from 'react-native';
import { Text2 } from '@/components/text/Text2';

export const ScreenTitle = ({ title, subtitle }: { title: string; subtitle?: string }) => (
  <View>
    <Text2 size="lg" weight="bold" align="center" numberOfLines={1} accessibilityRole="header">
      {title}
    </Text2>
    {subtitle && (
      <Text2 size="xs" color="muted" align="center" numberOfLines={1}>
        {subtitle}
      </Text2>
    )}
  </View>
);
