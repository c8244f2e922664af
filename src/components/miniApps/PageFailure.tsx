import { StyleSheet, View } from 'react-native';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';

const PageFailure = ({ retry }: { retry: () => void }) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.cover, { backgroundColor: colors.bgAppStart }]}>
      <LoadFailureIndicator retry={retry} />
    </View>
  );
};

/** For a `PageView`. */
export const renderPageFailure = (retry: () => void) => <PageFailure retry={retry} />;

const styles = StyleSheet.create({ cover: { ...StyleSheet.absoluteFill, justifyContent: 'center' } });
