/*
 * Shows the settings of one mini app, found by the domain in the route: who made it, whether it
 * may notify, and a button that removes it. The outer component looks the frame up and mounts the
 * favourites provider. The inner one is separate because its hooks need a loaded frame and the
 * context of that provider.
 */
import { StyleSheet, View } from 'react-native';
import { useFrameDetails } from '@/api/miniApps/frameDetails';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import {
  FavoriteFrameProvider,
  useFavoriteFrame,
} from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { useFrameNotificationsToggle } from '@/components/miniApps/favorites/useFrameNotificationsToggle';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { FrameAuthor } from '../FrameAuthor';
import { notificationsOption } from '../notificationsOption';

const Settings = ({ frame }: { frame: FrameDetails }) => {
  const { atoms } = useTheme();
  const { confirmRemoveFavoriteFrame } = useFavoriteFrame();
  const notifications = useFrameNotificationsToggle(frame);
  const navigateAfterWork = useNavigateAfterWork();

  // Leaves the screen only when the confirmation resolves to a truthy value. A falsy answer keeps
  // the user here, and so does a rejection, which the catch turns into false.
  const remove = async () => {
    // The sheet tells the user of a failure.
    if (await confirmRemoveFavoriteFrame({ frame }).catch(() => false)) navigateAfterWork(({ pop }) => pop());
  };

  // Is plain false when the frame supports notifications, and spreading false into the option
  // below adds nothing. Otherwise the two keys are added to the row, which keeps its label and its
  // switch but is disabled and says why.
  const unsupported = !frame.supportsNotifications && {
    disabled: true,
    subLabel: 'Frame does not support notifications',
  };
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <FrameIconImage imageUrl={frame.iconUrl} size={56} />
        <View style={atoms.flex1}>
          <Text2 weight="semibold" numberOfLines={1}>
            {frame.name}
          </Text2>
          {frame.author && <FrameAuthor prefix="Built by" author={frame.author} />}
          <Text2 size="xs" color="muted" numberOfLines={1}>
            {frame.homeUrl}
          </Text2>
        </View>
      </View>
      <ButtonGroup options={[{ ...notificationsOption(notifications), ...unsupported }]} />
      <ButtonV2 title="Remove" variant="destructive-outline" onPress={remove} />
    </View>
  );
};

const FrameSettings = ({ route }: ScreenProps<'FrameSettings'>) => {
  const { data: frame } = useFrameDetails({ domain: route.params.domain });
  // Settings mounts only once there is a frame, so its hooks never receive undefined.
  if (!frame) return <Empty icon="question" message="Frame not found" />;
  return (
    <FavoriteFrameProvider>
      <Settings frame={frame} />
    </FavoriteFrameProvider>
  );
};

export const FrameSettingsScreen = buildScreen({ name: 'FrameSettings' }, FrameSettings);

const styles = StyleSheet.create({
  screen: { gap: sizes.s4, padding: sizes.s4 },
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
});
