/*
 * Supplies the wording and icons for two destructive confirmations, removing a member and removing
 * a moderator. Both hand `onConfirm` unchanged to `ConfirmActionBottomSheet`, so the removal
 * itself lies with the caller.
 */
import { View } from 'react-native';
import type { GlyphProps } from '@/components/glyphs/glyphSets';
import { Octicons } from '@/components/glyphs/glyphSets';
import { ConfirmActionBottomSheet } from '@/components/sheets/ConfirmActionBottomSheet';
import { Text2 } from '@/components/text/Text2';
import { UnorderedListItem } from '@/components/text/UnorderedListItem';
import { sizes } from '@/components/theme/sizes';

/**
 * `onConfirm` may return anything, a promise included. `username` is only displayed, so the
 * callback must already know whom to remove.
 */
type RemovalProps = { username: string; onConfirm: () => unknown };

/**
 * The sheet takes a component as `Icon`, not an element, so the glyph's name is fixed here and the
 * props it is rendered with are passed through.
 */
const SkipIcon = (props: GlyphProps) => <Octicons name="skip" {...props} />;
export const ShieldSlashIcon = (props: GlyphProps) => <Octicons name="shield-slash" {...props} />;

export const ConfirmRemoveMemberBottomSheet = ({ username, onConfirm }: RemovalProps) => (
  <ConfirmActionBottomSheet
    onConfirm={onConfirm}
    Icon={SkipIcon}
    title="Remove from channel"
    destructive
    Body={
      <View style={{ gap: sizes.s1 }}>
        <Text2>
          By removing <Text2 weight="semibold">{username}</Text2>:
        </Text2>
        <UnorderedListItem>
          <Text2>All previous quibs will be removed from the channel</Text2>
        </UnorderedListItem>
        <UnorderedListItem>
          <Text2>They will not be able to quib in the channel</Text2>
        </UnorderedListItem>
      </View>
    }
  />
);

export const ConfirmRemoveModeratorBottomSheet = ({ username, onConfirm }: RemovalProps) => (
  <ConfirmActionBottomSheet
    onConfirm={onConfirm}
    Icon={ShieldSlashIcon}
    title="Remove moderator"
    destructive
    Body={
      <Text2>
        If you remove <Text2 weight="semibold">{username}</Text2> from this channel, they won’t be able to
        manage members or invite links anymore. However, you’ll remain a regular member.
      </Text2>
    }
  />
);
