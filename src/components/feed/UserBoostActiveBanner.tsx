/*
 * Shows the time left of the user's boost and renders nothing without a boost or once it has
 * ended. The clock is a state value renewed by an interval, and each renewal recomputes both the
 * visibility and the text. A press opens the prompt that explains boosts.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserAppContext } from '@/state/UserAppContext';
import { userBoostInfoPromptKey } from '@/storage/promptKeys';
import { useInterval } from '@/utilities/hooks';
import { formatDuration } from '@/utilities/time';
import { bannerStyles } from './bannerStyles';

/**
 * The text and the end of the boost are only as fresh as the last tick, so the banner can outlast
 * the boost by up to one interval.
 */
const tick = 30_000;

const styles = StyleSheet.create({ compact: { minHeight: 40, paddingVertical: sizes.s2 } });

/** Shows how much longer the user's quibs are boosted. */
export const UserBoostActiveBanner = ({ type }: { type: 'home' | 'composer' }) => {
  const { colors, atoms } = useTheme();
  const { userBoost } = useUserAppContext();
  const { showGlobalPrompt } = useGlobalPrompts();
  const [now, setNow] = useState(Date.now);
  useInterval(() => setNow(Date.now()), tick);
  // The same `now` serves this check and the text below, so the duration shown is not negative.
  // The return has to stay below the hooks.
  if (!userBoost || userBoost.endsAt < now) return null;

  const isHome = type === 'home';
  // The prompt offers its quib button only when opened from the home banner.
  const explain = () =>
    showGlobalPrompt({
      key: userBoostInfoPromptKey,
      globalPromptData: { userBoostInfo: { showQuibButton: isHome } },
    });
  return (
    <View style={isHome && bannerStyles.frame}>
      <Press
        onPress={explain}
        style={[
          bannerStyles.row,
          !isHome && styles.compact,
          atoms.roundedLg,
          { backgroundColor: isHome ? colors.bgLightYellow : colors.bgElevated },
        ]}
      >
        <Octicons name="rocket" size={isHome ? 20 : 18} color={colors.textYellow} />
        <Text2 size="sm" weight="medium" style={bannerStyles.text}>
          Quibs are being boosted!
        </Text2>
        <Text2 size="sm" color="muted">
          {formatDuration(userBoost.endsAt - now)} left
        </Text2>
      </Press>
    </View>
  );
};
