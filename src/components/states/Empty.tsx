import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/buttons/Button';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTimedFlag } from '@/utilities/hooks';

const RefreshButton = ({ refresh }: { refresh: () => unknown }) => {
  const [isRefreshing, showRefreshing] = useTimedFlag(1000);
  const press = () => {
    showRefreshing();
    refresh();
  };
  return (
    <Button title="Refresh" size="sm" variant="muted" minWidth={110} loading={isRefreshing} onPress={press} />
  );
};

export const Empty = ({
  message,
  subMessage,
  justify = 'center',
  icon,
  refresh,
}: {
  message?: string;
  subMessage?: string;
  justify?: 'center' | 'start';
  icon?: ReactNode;
  refresh?: () => unknown;
}) => (
  <View style={[styles.view, justify === 'center' ? styles.centered : styles.atTop]}>
    {icon}
    {message ? (
      <Text2 size="lg" weight="semibold" align="center">
        {message}
      </Text2>
    ) : null}
    {subMessage ? (
      <Text2 color="muted" align="center">
        {subMessage}
      </Text2>
    ) : null}
    {refresh && (
      <View style={styles.refresh}>
        <RefreshButton refresh={refresh} />
      </View>
    )}
  </View>
);

const styles = StyleSheet.create({
  view: { alignItems: 'center', gap: sizes.s2, paddingHorizontal: sizes.s8 },
  centered: { flex: 1, justifyContent: 'center' },
  atTop: { marginTop: sizes.s4 },
  refresh: { marginTop: sizes.s2 },
});
