/*
 * Tells a user who was removed from a channel that their invite link no longer lets them in. The
 * join prompt opens it after the server has refused a banned user, leaving the link in the global
 * prompt data. That data supplies the channel key for the analytics event; the text is the same
 * for all channels, and the one button closes the sheet.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { joinChannelViaInviteCodeRestrictedPrompt } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';

/**
 * The header expects a component, so this binds the glyph name and lets the header pass the
 * remaining props.
 */
const AlertIcon = (props: GlyphProps) => <Octicons name="alert" {...props} />;

const JoinChannelViaInviteCodeRestrictedPromptContent = () => {
  // Optional access keeps the sheet usable when no invite data is present; the key goes into the
  // event and is not displayed.
  const channelKey = useGlobalPrompts().globalData.joinChannelViaInviteCode?.channelKey ?? '';
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { close } = useSheet();
  // Sent on mount, with the key as it stood then.
  useOnMount(() => trackEvent(SharedAmpEvent.ViewJoinChannelAccessRestricted, { channelKey }));
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader
        title="Access restricted"
        Icon={AlertIcon}
        iconColor={colors.textDanger}
        iconBgColor={colors.bgLightRed}
      />
      <View style={styles.texts}>
        <Text2 size="lg">
          You were previously removed from this channel. As a result, your access via this invite link has
          been denied.
        </Text2>
        <Text2 size="lg" color="muted">
          If you believe this is an error or wish to appeal, please contact a moderator for assistance.
        </Text2>
      </View>
      <ButtonV2 title="Ok" onPress={() => close()} />
    </BottomSheetContentContainer>
  );
};

export const JoinChannelViaInviteCodeRestrictedPrompt = () => (
  <GlobalPrompt storageKey={joinChannelViaInviteCodeRestrictedPrompt} displayedInModalPresentationScreen>
    <JoinChannelViaInviteCodeRestrictedPromptContent />
  </GlobalPrompt>
);

const styles = StyleSheet.create({ texts: { gap: sizes.s3, marginBottom: sizes.s6 } });
