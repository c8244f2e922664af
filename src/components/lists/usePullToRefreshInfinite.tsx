import { useState } from 'react';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useTheme } from '@/components/theme/ThemeProvider';
import { RefreshControl } from '@/platform/RefreshControl';

export const usePullToRefreshInfinite = ({
  refetch,
  offset,
}: {
  refetch: () => unknown;
  offset?: number;
}) => {
  const { colors } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  const [isRefreshing, setIsRefreshing] = useState(false);

  const refresh = async () => {
    void triggerImpactAsync();
    setIsRefreshing(true);
    // The list keeps its data on failure and shows the error itself.
    await Promise.resolve()
      .then(refetch)
      .catch(() => {});
    setIsRefreshing(false);
  };

  const refreshControl = (
    <RefreshControl
      refreshing={isRefreshing}
      onRefresh={refresh}
      progressViewOffset={offset}
      tintColor={colors.loadingIndicator}
      colors={[colors.loadingIndicator]}
      progressBackgroundColor={colors.bgElevated}
    />
  );
  return { refreshControl, isRefreshing, setIsRefreshing };
};
