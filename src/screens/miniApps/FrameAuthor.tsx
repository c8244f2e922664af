/*
 * Renders one muted line that credits a mini app's author. A press on the name first records the
 * click, then pushes the profile screen with both the id and the username taken from the given
 * record.
 */
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsernameShort } from '@/utilities/userNames';

/** A line such as "by pilar", with a link to the profile. */
export const FrameAuthor = ({ prefix, author }: { prefix: string; author: UserRecord }) => {
  const { atoms } = useTheme();
  const { trackEvent } = useTrackEvent();
  const push = usePush();
  const open = () => {
    trackEvent(SharedAmpEvent.ClickFrameAuthor);
    push('User', { zun: author.zun, username: author.username });
  };
  // The prefix stays outside the pressable text, so only the name reacts. Its template literal
  // keeps the trailing space, which JSX would drop at the end of a line.
  return (
    <Text2 size="sm" color="muted" numberOfLines={1}>
      {`${prefix} `}
      <TextWithPress onPress={open} style={atoms.colorLink}>
        {resolveUsernameShort(author)}
      </TextWithPress>
    </Text2>
  );
};
