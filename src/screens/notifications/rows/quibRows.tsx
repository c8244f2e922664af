import { StyleSheet, View } from 'react-native';
import { useGloballyCachedQuib } from '@/api/quibs/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Press } from '@/components/buttons/Press';
import { MegaphoneIcon } from '@/components/channels/icons';
import { FeedItemTopHatContainer } from '@/components/quibs/frame/FeedItemTopHat';
import { XTopHatIcon } from '@/components/quibs/header/icons';
import { Quib } from '@/components/quibs/Quib';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { GitHubTopHatIcon } from './icons';
import { usePerformPress } from './NotificationActions';

const siteIcons = { x: XTopHatIcon, gitHub: GitHubTopHatIcon };

export type MentionSite = keyof typeof siteIcons;

type FullQuibRowProps = {
  quib: QuibRecord;
  isUnread: boolean;
  prefixReplyingToWithYou?: boolean;
  /** The site on which the viewer was mentioned. */
  site?: MentionSite;
};

export const FullQuibRow = ({ isUnread, site, ...props }: FullQuibRowProps) => {
  const { colors } = useTheme();
  const SiteIcon = site && siteIcons[site];
  return (
    <>
      {SiteIcon && (
        <View style={isUnread && { backgroundColor: colors.bgQuibHighlight }}>
          <FeedItemTopHatContainer text="Mention" icon={<SiteIcon size={13} color={colors.textFaint} />} />
        </View>
      )}
      <Quib {...props} omitMenuActions shouldFadeInImages={false} isHighlighted={isUnread} />
    </>
  );
};

export const Announcement = ({ quib: fallback }: { quib: QuibRecord }) => {
  const { colors } = useTheme();
  const quib = useGloballyCachedQuib({ fallback });
  const perform = usePerformPress();
  if (!quib.channel) return null;

  const open = () =>
    perform({
      click: { type: 'channel-pinned-quib' },
      action: ({ push }) => push('Quib', { quibHash: quib.hash }),
    });
  return (
    <>
      <Press accessibilityLabel="Announcement" onPress={open} hitSlop={0}>
        <FeedItemTopHatContainer icon={<MegaphoneIcon size={15} color={colors.textAction} />}>
          <Text2 size="xs" weight="semibold" color="primary" numberOfLines={1} style={styles.label}>
            Announcement
          </Text2>
        </FeedItemTopHatContainer>
      </Press>
      <Quib quib={quib} shouldFadeInImages={false} />
    </>
  );
};

const styles = StyleSheet.create({ label: { flex: 1 } });
