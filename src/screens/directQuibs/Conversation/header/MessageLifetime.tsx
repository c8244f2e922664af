/*
 * Shows after how many days messages are deleted and lets the user change it. Pressing the chip
 * opens a list of lifetimes; a choice is either saved at once or held in state while a second
 * sheet asks for confirmation. Both routes end in the same save function, which reports failures
 * itself. The displayed value comes from the `current` prop and not from the choice, so the chip
 * changes when the parent passes a new value.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useUpdateConversationMessageTTL } from '@/api/directQuibs/conversationSettings';
import { directQuibConversationMessageTTLDays } from '@/api/directQuibs/directQuibConstants';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { Press } from '@/components/buttons/Press';
import { SheetQuestion } from '@/components/directQuibs/SheetQuestion';
import { Octicons } from '@/components/glyphs/glyphSets';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';

/**
 * In days, in the order shown. A current value outside this list, such as 14, still appears on the
 * chip as "14d", but no option is checked.
 */
const lifetimes = [1, 7, 30, 365];

/**
 * The question uses this form directly, so a year reads "365 days" there, "1 year" in the list and
 * "1y" on the chip.
 */
const inDays = (days: number) => (days === 1 ? '1 day' : `${days} days`);
const labelOf = (days: number) => (days === 365 ? '1 year' : inDays(days));
const inShort = (days: number) => (days === 365 ? '1y' : `${days}d`);

const AutoDeleteIcon = ({ ttl }: { ttl: number }) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.chip, { borderColor: colors.borderDefault }]}>
      <Octicons name="clock" size={16} />
      <Text2 size="sm" weight="medium">
        {inShort(ttl)}
      </Text2>
    </View>
  );
};

/**
 * The current lifetime gets a check and no `onPress`, so `onSelect` isn't called with the value
 * already in force.
 */
const SelectMessageTTLBottomSheet = ({
  selection,
  onSelect,
}: {
  selection: number;
  onSelect: (days: number) => void;
}) => (
  <BottomSheetContentContainer style={styles.list}>
    <Text2 role="heading" size="lg" weight="semibold">
      Auto-delete after...
    </Text2>
    <ButtonGroup
      options={lifetimes.map(days =>
        days === selection
          ? { label: labelOf(days), icon: () => <Octicons name="check" size={16} /> }
          : { label: labelOf(days), onPress: () => onSelect(days) },
      )}
    />
  </BottomSheetContentContainer>
);

/** The chip that shows how long messages last, and the sheets that change it. `current` is in days. */
export const MessageLifetime = ({
  conversationId,
  current,
}: {
  conversationId: string;
  current?: number;
}) => {
  const { zun, displayName = '', username = '' } = useCurrentUser_UNSAFE();
  const update = useUpdateConversationMessageTTL();
  const listSheet = useBottomSheetModalRef();
  const questionSheet = useBottomSheetModalRef();
  // `current` may be missing, in which case the default is displayed. `select` still looks at
  // `current` itself, to tell a known lifetime from an assumed one.
  const selection = current ?? directQuibConversationMessageTTLDays;
  // The initial value is a placeholder: `select` sets the real choice before it presents the
  // question.
  const [chosen, setChosen] = useState(selection);
  const showFailure = useFailureToast();

  // The catch shows the toast and lets the promise resolve. That is why `select` can drop the
  // promise, and why the question sheet closes after a failed save too.
  const save = (ttl: number) =>
    update({ conversationId, ttl, senderContext: { zun, displayName, username } }).catch(showFailure);
  const confirm = useAsyncAction(async () => {
    await save(chosen);
    questionSheet.current?.close();
  });
  const open = () => {
    Keyboard.dismiss();
    listSheet.current?.present();
  };
  // With 30 days in force, 365 is saved at once, whereas 7 asks first because messages older than
  // a week would go. With `current` undefined there is nothing to compare with, so any choice
  // asks.
  const select = (days: number) => {
    listSheet.current?.close();
    // A longer lifetime deletes nothing.
    if (current !== undefined && days > current) return void save(days);
    setChosen(days);
    questionSheet.current?.present();
  };

  return (
    <>
      <Press
        accessibilityLabel={`Auto-delete after ${inShort(selection)}`}
        style={styles.target}
        onPress={open}
      >
        <AutoDeleteIcon ttl={selection} />
      </Press>
      <BottomSheetModal name="selectMessageTTL" ref={listSheet}>
        <SelectMessageTTLBottomSheet selection={selection} onSelect={select} />
      </BottomSheetModal>
      <BottomSheetModal name="changeDirectQuibMessageTTL" ref={questionSheet} handleComponent={null}>
        <SheetQuestion
          title="Delete older messages?"
          confirm="Confirm"
          isBusy={confirm.isBusy}
          onConfirm={confirm.run}
        >
          <Text2>
            Changing the message auto-delete to <Text2 weight="semibold">{inDays(chosen)}</Text2> will delete
            messages older than {inDays(chosen)}.
          </Text2>
          <Text2 weight="semibold">This cannot be undone.</Text2>
        </SheetQuestion>
      </BottomSheetModal>
    </>
  );
};

const styles = StyleSheet.create({
  target: { height: 44, justifyContent: 'center', paddingHorizontal: sizes.s1 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    height: 28,
    paddingHorizontal: 6,
    borderWidth: 2,
    borderStyle: 'dotted',
    borderRadius: 14,
  },
  list: { gap: sizes.s3 },
});
