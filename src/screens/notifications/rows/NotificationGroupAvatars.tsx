/*
 * Draws the actors of a notification as a strip of at most six avatars, each of which opens that
 * user's profile. When there is just one distinct actor, a follow button may appear at the end of
 * the strip. Presses go through the `perform` that the row passes in, so they are tracked like its
 * others.
 */
import { StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { sizes } from '@/components/theme/sizes';
import { FollowButton } from '@/components/users/FollowButton';
import { uniqueBy } from '@/utilities/uniqueBy';
import { resolveUsernameShort } from '@/utilities/userNames';
import type { RowPress } from './row';

const maxAvatars = 6;
const diameter = 38;
/**
 * Widens the touch area to 44 by 44: the diameter of 38 plus 3 on either side.
 */
const touchMargin = { top: 3, right: 3, bottom: 3, left: 3 };

const FollowBack = ({ actor }: { actor: UserRecord }) => {
  // The cached user is preferred over the actor that came with the notification, which serves only
  // as the fallback.
  const user = useGloballyCachedUser({ fallback: actor });
  // Compared with `false` on purpose: while it is unknown whether the viewer follows this user, no
  // button is offered.
  return user.viewerContext?.following === false && <FollowButton slim followee={user} />;
};

export const NotificationGroupAvatars = ({
  actors,
  perform,
}: {
  actors: UserRecord[];
  perform: (press: RowPress) => void;
}) => {
  // Duplicates go before the cut, or repeats could use up the six places: actors 7, 7 and 9 show
  // two avatars. The zun is also the React key below, which has to be unique.
  const shown = uniqueBy(actors, ({ zun }) => zun).slice(0, maxAvatars);
  const open = ({ zun, username }: UserRecord) =>
    perform({ click: { action: 'avatar' }, action: ({ push }) => push('User', { zun, username }) });
  return (
    <View style={styles.strip}>
      <View style={styles.avatars}>
        {shown.map(actor => (
          <Press
            key={actor.zun}
            accessibilityLabel={`${resolveUsernameShort(actor)}'s profile`}
            hitSlop={touchMargin}
            onPress={() => open(actor)}
            style={styles.place}
          >
            <Avatar pfpUrl={actor.pfp?.url} diameter={diameter} shouldFadeIn={false} />
          </Press>
        ))}
      </View>
      {shown.length === 1 && shown[0] && <FollowBack actor={shown[0]} />}
    </View>
  );
};

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', alignItems: 'center' },
  avatars: { flex: 1, flexDirection: 'row', gap: sizes.s2 },
  // On a narrow screen the avatars move closer together.
  place: { width: diameter, flexShrink: 1 },
});
