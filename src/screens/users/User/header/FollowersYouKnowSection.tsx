import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useFollowersYouKnow } from '@/api/users/followLists';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { FollowersYouKnowContent } from '@/components/users/FollowersYouKnowContent';
import { usePush } from '@/routing/useNavigationMethods';

const limit = 3;

type LineProps = { user: UserRecord; users: readonly UserRecord[]; totalCount: number };

const Line = ({ user: { zun, displayName }, users, totalCount }: LineProps) => {
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const open = () => {
    trackEvent(SharedAmpEvent.ClickFollowersYouKnow);
    push('Follows', { zun, displayName, initialTab: 'followersYouKnow' });
  };
  return (
    <FollowersYouKnowContent
      users={users.slice(0, limit)}
      totalCount={totalCount}
      onPress={open}
      style={styles.line}
    />
  );
};

const LoadedLine = ({ user }: { user: UserRecord }) => {
  const { data, flatData } = useFollowersYouKnow({ zun: user.zun, limit });
  const users = flatData ?? [];
  return <Line user={user} users={users} totalCount={data.pages[0]?.result.totalCount ?? users.length} />;
};

export const FollowersYouKnowSection = ({ user }: { user: UserRecord }) => {
  // Standing in with the record's own copy keeps the tabs from jumping when the list arrives.
  const known = user.viewerContext?.followersYouKnow;
  return (
    <OptionalSection
      placeholder={known?.users ? <Line user={user} {...known} /> : <View style={styles.placeholder} />}
    >
      <LoadedLine user={user} />
    </OptionalSection>
  );
};

const styles = StyleSheet.create({ line: { minHeight: 44 }, placeholder: { height: 20 } });
