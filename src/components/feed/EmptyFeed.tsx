import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/buttons/Button';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { EmptyChannelDrawing } from './EmptyChannelDrawing';

const styles = StyleSheet.create({
  view: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s4, padding: sizes.s8 },
});

const buttonWidth = 110;

export const EmptyFeed = ({
  isHome,
  isRefreshing,
  refresh,
}: {
  isHome: boolean;
  isRefreshing: boolean;
  refresh: () => unknown;
}) => {
  const { styles: atoms } = useTheme();
  const navigate = useNavigate();
  if (!isHome) {
    return (
      <View style={styles.view}>
        <EmptyChannelDrawing />
        <Text2 color="muted" size="sm" align="center">
          This channel has no quibs yet
        </Text2>
      </View>
    );
  }
  return (
    <View style={styles.view}>
      <Text2 color="muted" align="center">
        Nothing to see here, yet.
      </Text2>
      <Button
        title="Explore"
        size="xs"
        fontWeight="normal"
        minWidth={buttonWidth}
        style={atoms.rounded}
        onPress={() => navigate('Explore', { initialTab: 'channels' })}
      />
      <Button
        title="Refresh"
        size="sm"
        variant="inverted"
        fontWeight="normal"
        minWidth={buttonWidth}
        loading={isRefreshing}
        onPress={refresh}
      />
    </View>
  );
};
