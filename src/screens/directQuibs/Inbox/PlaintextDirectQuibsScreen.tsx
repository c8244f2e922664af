/*
 * Puts the inbox screen together: a top bar with a menu button and a compose button, and the
 * conversation list under it. The header owns the flag that mounts the menu sheet, and the sheet
 * reports back through `onDismiss` to clear it. Both the sheet's options and the compose button
 * leave by pushing a route. Views are counted when the screen gains focus, compositions when the
 * button is pressed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { HeaderButton } from '@/components/feed/HeaderButton';
import { ScreenTitle } from '@/components/feed/ScreenTitle';
import { Octicons, SimpleLineIcons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { topBarHeight, useTopBar } from '@/components/screen/useTopBar';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { usePush } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { DefaultInbox } from './DefaultInbox';

/**
 * `as const` keeps each route a literal type, so `push` receives a known screen name and not just
 * any string. A new entry here becomes a new button without further code.
 */
const moreActions = [
  { label: 'Archived Conversations', icon: 'archive', route: 'DirectQuibsArchived' },
  { label: 'Settings', icon: 'gear', route: 'DirectQuibSettings' },
] as const;

const MoreInboxActionsBottomSheet = ({ onDismiss }: { onDismiss: () => void }) => {
  const push = usePush();
  // `route` is split off, so that only the label and icon are spread into the button's option.
  const options = moreActions.map(
    ({ route, ...option }): ButtonGroupOption => ({
      ...option,
      enableHaptics: true,
      // Dismissing is part of the press: the header clears its flag and unmounts the sheet, so it
      // isn't still open when the user comes back.
      onPress: () => {
        push(route);
        onDismiss();
      },
    }),
  );
  return (
    <AutoDisplayingBottomSheetModal name="MoreInboxActionsBottomSheet" onDismiss={onDismiss}>
      <BottomSheetContentContainer>
        <ButtonGroup options={options} />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const InboxHeader = () => {
  // The sheet exists only while this is true. If dismissal didn't reset it, the next press would
  // set true over true and nothing would happen.
  const [isSheetShown, setIsSheetShown] = useState(false);
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const compose = () => {
    trackEvent(AmpEvent.ClickCreateDirectQuib);
    push('PlaintextDirectQuibsCreateConversation');
  };
  // The hook returns the bar as an element, which has to be rendered below for the title and
  // buttons to appear.
  const { topBar } = useTopBar({
    title: <ScreenTitle title="Direct Quibs" />,
    leftIcon: (
      <HeaderButton
        accessibilityLabel="More inbox actions"
        onPress={() => setIsSheetShown(true)}
        style={styles.round}
      >
        <Octicons name="kebab-horizontal" size={18} />
      </HeaderButton>
    ),
    rightIcon: (
      <HeaderButton accessibilityLabel="New direct quib" haptics onPress={compose} style={styles.bare}>
        <SimpleLineIcons name="note" size={18} />
      </HeaderButton>
    ),
  });
  return (
    <>
      {topBar}
      {isSheetShown && <MoreInboxActionsBottomSheet onDismiss={() => setIsSheetShown(false)} />}
    </>
  );
};

const PlaintextDirectQuibsScreenContent = () => {
  const { trackEvent } = useAnalytics();
  // Tied to focus and not to mounting, because a screen lower in the stack stays mounted while
  // others cover it.
  useOnFocus(() => trackEvent(AmpEvent.ViewDirectQuibsInbox, { inbox: 'default' }));
  return (
    <>
      <InboxHeader />
      <View style={styles.list}>
        <DefaultInbox />
      </View>
    </>
  );
};

export const PlaintextDirectQuibsScreen = buildScreen(
  { name: 'PlaintextDirectQuibs', insetTop: true },
  PlaintextDirectQuibsScreenContent,
);

/**
 * The list's top margin is the shared bar height, so it follows if that constant changes.
 */
const styles = StyleSheet.create({
  list: { flex: 1, marginTop: topBarHeight },
  round: { borderRadius: 16 },
  bare: { borderWidth: 0 },
});
