import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getCanSendDirectQuibs, type UserRecord } from '@/api/records/UserRecord';
import type { UserExtras } from '@/api/records/UserResult';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { ReportUser } from '@/components/users/moderation/ReportUser';
import { trackError } from '@/errors/trackError';
import { shareUrl } from '@/platform/shareUrl';
import { useNavigate } from '@/routing/useNavigationMethods';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { getProfileShare } from '../profileView';
import { AboutUserBottomSheet } from './AboutUserBottomSheet';
import { HeaderAction } from './HeaderAction';
import { MoreUserProfileActionsBottomSheet } from './MoreUserProfileActionsBottomSheet';
import { NotificationBell } from './NotificationBell';

type Profile = { user: UserRecord; extras?: UserExtras };

const CurrentUserProfileHeaderActionsContent = ({ user, extras }: Profile) => {
  const navigate = useNavigate();
  const [isAboutOpen, setIsAboutOpen] = useState(false);
  return (
    <>
      <HeaderAction label="Edit Profile" withHaptic onPress={() => navigate('EditProfile')}>
        {/* The name beside it is given a fixed room. */}
        <Text2 size="sm" weight="medium" numberOfLines={1} allowFontScaling={false}>
          Edit Profile
        </Text2>
      </HeaderAction>
      <HeaderAction label="Share profile" onPress={() => shareUrl(getProfileShare(user)).catch(trackError)}>
        <Ionicons name="share-outline" size={16} />
      </HeaderAction>
      <HeaderAction label="About" onPress={() => setIsAboutOpen(true)}>
        <Octicons name="info" size={14} />
      </HeaderAction>
      {isAboutOpen && (
        <AboutUserBottomSheet zun={user.zun} extras={extras} onDismiss={() => setIsAboutOpen(false)} />
      )}
    </>
  );
};

const DirectQuibButton = ({ user, viewerZun }: { user: UserRecord; viewerZun: number }) => {
  const { trackEvent } = useAnalytics();
  const navigate = useNavigate();
  const open = () => {
    trackEvent(AmpEvent.ClickProfileDirectQuib);
    navigate('PlaintextDirectQuibsConversation', {
      counterParty: user,
      conversationId: buildNonGroupConversationId({ participantZuns: [user.zun, viewerZun] }),
      create: true,
    });
  };
  return (
    <HeaderAction label="Send direct quib" withHaptic onPress={open}>
      <Ionicons name="mail" size={18} />
    </HeaderAction>
  );
};

/** The sheets are mounted side by side, because each closes the menu that opened it. */
const MoreButton = ({ user, extras }: Profile) => {
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const [isAboutOpen, setIsAboutOpen] = useState(false);
  const [isReporting, setIsReporting] = useState(false);
  return (
    <>
      <HeaderAction label="More profile actions" onPress={() => setIsMenuOpen(true)}>
        <Ionicons name="ellipsis-vertical" size={18} />
      </HeaderAction>
      {isReporting && <ReportUser targetUser={user} onDismiss={() => setIsReporting(false)} />}
      {isMenuOpen && (
        <MoreUserProfileActionsBottomSheet
          user={user}
          onAbout={() => setIsAboutOpen(true)}
          onReport={() => setIsReporting(true)}
          onDismiss={() => setIsMenuOpen(false)}
        />
      )}
      {isAboutOpen && (
        <AboutUserBottomSheet zun={user.zun} extras={extras} onDismiss={() => setIsAboutOpen(false)} />
      )}
    </>
  );
};

const UserProfileHeaderActionsContent = ({ user, extras, viewerZun }: Profile & { viewerZun: number }) => {
  const { invisible, following } = user.viewerContext ?? {};
  return (
    <>
      {!invisible && getCanSendDirectQuibs(user) && <DirectQuibButton user={user} viewerZun={viewerZun} />}
      {!invisible && following && <NotificationBell user={user} />}
      <MoreButton user={user} extras={extras} />
    </>
  );
};

export const UserProfileHeaderActions = (profile: Profile) => {
  const viewer = useCurrentUser();
  if (!viewer) return null;
  return (
    <View style={styles.row}>
      {viewer.zun === profile.user.zun ? (
        <CurrentUserProfileHeaderActionsContent {...profile} />
      ) : (
        <UserProfileHeaderActionsContent {...profile} viewerZun={viewer.zun} />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  // Native headers pad their slots themselves.
  row: { flexDirection: 'row', alignItems: 'center', marginRight: Platform.OS === 'web' ? sizes.s3 : 0 },
});
