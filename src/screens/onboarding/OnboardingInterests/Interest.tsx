import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { InterestTopic, OnboardingInterest } from '@/api/records/OnboardingState';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { Octicons } from '@/components/glyphs/glyphSets';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { InterestIcon } from './InterestIcon';
import { isSelected } from './interests';
import { useSelectedInterests } from './SelectedInterests';

/** Selecting is tracked and triggers haptics; deselecting does neither. */
const useTrackSelection = () => {
  const { trackEvent } = useAnalytics();
  const { triggerImpactAsync } = useHaptics();
  return (choice: { groupType: string } | { channel: string }) => {
    trackEvent(MobileAmpEvent.SelectOnboardingInterest, choice);
    void triggerImpactAsync();
  };
};

const WrappedInterest = ({ topic }: { topic: InterestTopic }) => {
  const { colors } = useTheme();
  const { selectedInterests, addWrappedSelectedInterest, removeWrappedSelectedInterest } =
    useSelectedInterests();
  const content = { groupType: topic.type };
  const isOn = isSelected(selectedInterests, { type: 'wrapped', content });
  const trackSelection = useTrackSelection();
  const toggle = () => {
    if (isOn) return removeWrappedSelectedInterest(content);
    trackSelection(content);
    addWrappedSelectedInterest(content);
  };
  const color = isOn ? colors.textAction : colors.textDefault;
  return (
    <Press
      accessibilityRole="checkbox"
      aria-checked={isOn}
      accessibilityLabel={topic.name}
      onPress={toggle}
      style={[
        styles.chip,
        { borderColor: colors.borderDefault },
        isOn && { borderColor: colors.borderActionPrimary, backgroundColor: colors.actionSecondary },
      ]}
    >
      <InterestIcon {...topic} color={color} />
      <Text2 size="sm" weight="medium" numberOfLines={1} style={{ color }}>
        {topic.name}
      </Text2>
    </Press>
  );
};

const ChannelInterest = ({ channel }: { channel: ChannelRecord }) => {
  const { colors, atoms } = useTheme();
  const { selectedInterests, addChannelSelectedInterest, removeChannelSelectedInterest } =
    useSelectedInterests();
  const content = { channelKey: channel.key };
  const isOn = isSelected(selectedInterests, { type: 'channel', content });
  const trackSelection = useTrackSelection();
  const toggle = () => {
    if (isOn) return removeChannelSelectedInterest(content);
    trackSelection({ channel: channel.key });
    addChannelSelectedInterest(content);
  };
  return (
    <Press
      accessibilityRole="checkbox"
      aria-checked={isOn}
      accessibilityLabel={channel.name}
      onPress={toggle}
      style={styles.tile}
    >
      <View style={[styles.picture, isOn && [atoms.shadow, atoms.border]]}>
        <RemoteImage
          uri={channel.fastImageUrl || channel.imageUrl}
          width={tileLength}
          height={tileLength}
          style={styles.rounded}
          fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
          lastResort={
            <View style={[styles.picture, styles.missing, { backgroundColor: colors.bgMuted }]}>
              <Octicons name="image" size={24} color={colors.textFaint} />
            </View>
          }
        />
        {isOn && (
          <View style={[styles.badge, { backgroundColor: colors.textDark }]}>
            <Octicons name="check" size={12} color={colors.textLight} />
          </View>
        )}
      </View>
      <Text2 size="xs" numberOfLines={1} align="center">
        {channel.name}
      </Text2>
    </Press>
  );
};

export const Interest = ({ interest: { type, content } }: { interest: OnboardingInterest }) => {
  if (type === 'wrapped' && content.group) return <WrappedInterest topic={content.group} />;
  if (type === 'channel' && content.channel) return <ChannelInterest channel={content.channel} />;
  return null;
};

const tileLength = 80;

const styles = StyleSheet.create({
  chip: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: 18,
    borderWidth: 1,
  },
  tile: { width: tileLength, gap: sizes.s1 },
  picture: { width: tileLength, height: tileLength, borderRadius: 12 },
  rounded: { borderRadius: 12 },
  missing: { alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: -6,
    right: -6,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
