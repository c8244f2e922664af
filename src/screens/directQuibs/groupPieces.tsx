/*
 * Gathers the parts that group screens share: a gate that waits for the conversation's record, a
 * remove button, a labelled block, a link box and a permission selector. The gate has the real
 * logic, as it joins the query, inbox changes and refusals into one decision about what to show.
 * The others only arrange and style what they are given.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { isRefusal } from '@/api/client/apiErrors';
import { useDirectQuibConversation, useWithInboxChanges } from '@/api/directQuibs/conversations';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { Press } from '@/components/buttons/Press';
import { SelectOne } from '@/components/fields/SelectOne';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnInboxChange } from './useOnInboxChange';

export const maxGroupNameLength = 32;

/** Renders its children once the conversation's record is there, until the viewer is removed. */
export const WithConversation = ({
  conversationId,
  children,
}: {
  conversationId: string;
  /**
   * A function and not plain elements, so that the content is built only with a record in hand and
   * needn't handle its absence.
   */
  children: (conversation: DirectQuibConversation) => ReactNode;
}) => {
  // The message about having left needs both a refusal and a record that says it is a group. A
  // refusal without a record ends in the general message below.
  const { data, isError, error, failureReason, refetch } = useDirectQuibConversation({ conversationId });
  const conversation = useWithInboxChanges(data);
  // Group changes in the inbox refetch the record, which is also how a refusal can come up while
  // the screen is open.
  useOnInboxChange('group', refetch);
  // The first refusal counts, not only that of the last retry.
  if (conversation?.isGroup && [error, failureReason].some(isRefusal))
    return <Empty icon="people" message="You’re no longer in this group." />;
  // An error other than a refusal leaves a loaded record on screen. With no record, refreshing is
  // offered only once the query has failed.
  return conversation ? (
    children(conversation)
  ) : (
    <Empty icon="people" message="No group info found." refresh={isError ? refetch : undefined} />
  );
};

/** A small "x" on the top right corner of a round picture. */
export const CornerRemoveButton = ({ label, onPress }: { label: string; onPress: () => void }) => {
  const { colors } = useTheme();
  // The border has the app's background colour, so the button looks cut out of the picture it
  // overlaps.
  return (
    <Press
      accessibilityLabel={label}
      hitSlop={hitSlop}
      onPress={onPress}
      style={[styles.remove, { backgroundColor: colors.textMuted, borderColor: colors.bgAppStart }]}
    >
      <Octicons name="x" size={12} color={colors.bgAppStart} />
    </Press>
  );
};

export const Labelled = ({ label, children }: PropsWithChildren<{ label: string }>) => (
  <View style={styles.labelled}>
    <Text2 size="sm" color="muted" weight="medium">
      {label}
    </Text2>
    {children}
  </View>
);

/** A one-line box with a group's link. `children` go at its right end. */
export const LinkBox = ({ text, children }: PropsWithChildren<{ text: string }>) => {
  const { colors, atoms } = useTheme();
  // The text takes the free width and is cut to one line, so a long link can't push `children` out
  // of the box.
  return (
    <View style={[styles.link, atoms.border, atoms.rounded]}>
      <Octicons name="link" color={colors.textMuted} />
      <Text2 numberOfLines={1} style={atoms.flex1}>
        {text}
      </Text2>
      {children}
    </View>
  );
};

/**
 * `Value` ties the options, the current value and the callback to one set of strings, so a
 * mismatch fails to compile.
 */
export const DirectQuibsPermissionSelector = <Value extends string>(props: {
  options: readonly { value: Value; title: string }[];
  value: Value;
  onChange: (value: Value) => void;
}) => {
  const { atoms } = useTheme();
  return (
    <SelectOne {...props} hideDividerOnLastOption style={[styles.selector, atoms.border, atoms.roundedLg]} />
  );
};

/**
 * The remove button is a circle, as its radius of 11 is half of 22. It hangs 4 over the top right
 * corner of its parent, which therefore must not clip its content.
 */
const styles = StyleSheet.create({
  remove: {
    position: 'absolute',
    top: -4,
    right: -4,
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  labelled: { gap: sizes.s2 },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    minHeight: 44,
    paddingHorizontal: sizes.s3,
  },
  selector: { paddingHorizontal: sizes.s3 },
});
