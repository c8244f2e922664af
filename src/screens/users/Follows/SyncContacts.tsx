/*
 * Renders a banner that offers to find friends through the address book. It needs the backend's
 * request, the right platform and contacts that are not yet enabled, and it goes away as soon as
 * it is dismissed. Connecting only opens the global contacts prompt, while dismissing also tells
 * the backend, so that the offer can end beyond this screen.
 */
import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useMarkPromptedFor } from '@/api/app/markPromptedFor';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { useContactsPermission } from '@/state/ContactsPermission';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserAppContext } from '@/state/UserAppContext';
import { syncContactsPromptKey } from '@/storage/promptKeys';

/** Invites the viewer to connect their address book, for as long as the backend asks for it. */
export const SyncContacts = ({ screen }: { screen: 'followers' | 'following' }) => {
  const { colors, atoms } = useTheme();
  const { shouldPromptForUserFollowsSyncContacts } = useUserAppContext();
  const { contactsEnabled } = useContactsPermission();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { trackEvent } = useAnalytics();
  const markPromptedFor = useMarkPromptedFor();
  // Lasts only as long as this component is mounted. After a remount,
  // `shouldPromptForUserFollowsSyncContacts` alone decides whether a dismissed banner comes back.
  const [isDismissed, setIsDismissed] = useState(false);
  // Contacts are synced on iOS only.
  const isOffered = shouldPromptForUserFollowsSyncContacts && Platform.OS === 'ios';
  // One failed condition is enough to hide the banner. The check comes after the hooks because
  // they must run on each render, also when nothing is shown.
  if (!isOffered || contactsEnabled || isDismissed) return null;

  // Doesn't hide the banner: if the user backs out of the prompt it is still there, and it
  // disappears once `contactsEnabled` turns true. `screen` tells analytics which of the two lists
  // the press came from.
  const connect = () => {
    trackEvent(MobileAmpEvent.PressSyncContact, { screen });
    showGlobalPrompt({ key: syncContactsPromptKey });
  };
  // Hides the banner first and doesn't wait for the request, so the press takes effect even when
  // offline. A failed request is tracked but doesn't bring the banner back.
  const dismiss = () => {
    setIsDismissed(true);
    markPromptedFor({ promptType: 'user-follows-sync-contacts' }).catch(trackError);
  };

  return (
    <View style={[styles.banner, atoms.borderB]}>
      <View style={[styles.badge, { backgroundColor: colors.bgMuted }]}>
        <Octicons name="book" size={22} color={colors.textLink} />
      </View>
      <View style={styles.texts}>
        <Text2 weight="semibold">Find your friends</Text2>
        <Text2 color="muted" numberOfLines={4} style={styles.text}>
          Connect your address book to discover people you know on Vellomire.
        </Text2>
        <ButtonV2 title="Connect" height="sm" onPress={connect} />
      </View>
      <Press accessibilityLabel="Dismiss" onPress={dismiss} style={styles.close}>
        <Octicons name="x" size={18} color={colors.textMuted} />
      </Press>
    </View>
  );
};

/**
 * A radius of 24 is half the badge's 48, which makes it a circle. The close button is positioned
 * absolutely, so its 44 by 44 touch area lies over the corner and takes no width from the texts.
 */
const styles = StyleSheet.create({
  banner: { flexDirection: 'row', gap: sizes.s3, paddingVertical: sizes.s3, paddingHorizontal: sizes.s4 },
  badge: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, alignItems: 'flex-start' },
  text: { marginTop: sizes.s1, marginBottom: sizes.s3 },
  close: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
