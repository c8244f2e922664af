/*
 * Turns a quality rating into a title and a border colour on a small button. A press passes the
 * same user, quality and badness on to the `UserQuality` route, so that screen starts from the
 * values shown here.
 */
import { StyleSheet } from 'react-native';
import type { UserQualityValue, UserResult } from '@/api/records/UserResult';
import { Button } from '@/components/buttons/Button';
import type { Colors, ColorToken } from '@/components/theme/colors';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useIsAdmin } from '@/state/useIsAdmin';
import { qualityTitle } from './profileView';

const borders: Partial<Record<UserQualityValue, ColorToken>> = {
  high: 'textSuccess',
  good: 'textSuccess',
  low: 'textYellow',
  spam: 'textDanger',
  harmful: 'textDanger',
};

/**
 * A missing quality counts as 'unranked', which has no entry in `borders` and so gets
 * `borderDefault`; 'low' gets `textYellow`.
 */
const getUserQualityBorderColor = (colors: Colors, quality: UserQualityValue = 'unranked') =>
  colors[borders[quality] ?? 'borderDefault'];

/** Shows admins a user's rating, and opens its editor. */
export const UserQualityButton = ({ user, quality, badness }: UserResult) => {
  const { colors } = useTheme();
  const push = usePush();
  // The hooks have all run before this return, so their order holds even if the admin state
  // changes between renders.
  if (!useIsAdmin()) return null;
  const title = qualityTitle(quality, badness);
  return (
    <Button
      title={title}
      accessibilityLabel={`Quality: ${title}`}
      variant="muted"
      size="xs"
      style={[styles.button, { borderColor: getUserQualityBorderColor(colors, quality) }]}
      onPress={() => push('UserQuality', { user, quality, badness })}
    />
  );
};

const styles = StyleSheet.create({
  button: { width: 80, marginLeft: sizes.s1, paddingHorizontal: 0, borderWidth: 1 },
});
