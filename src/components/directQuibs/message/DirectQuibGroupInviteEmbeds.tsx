/*
 * Shows one card for each distinct group invite in a message.
 */
import type { GroupInviteEmbed } from '@/api/records/QuibEmbeds';
import { GroupInviteAttachment } from '@/components/quibs/embeds/GroupInviteAttachment';
import { uniqueBy } from '@/utilities/uniqueBy';

type Props = {
  groupInviteEmbeds: GroupInviteEmbed[];
  /** For where the full card doesn't fit. */
  slim?: boolean;
};

/**
 * The invite code is also the React key, so repeats must go first: codes A, B, A give two cards.
 */
export const DirectQuibGroupInviteEmbeds = ({ groupInviteEmbeds, slim }: Props) =>
  uniqueBy(groupInviteEmbeds, invite => invite.inviteCode).map(invite => (
    <GroupInviteAttachment key={invite.inviteCode} groupInvite={invite} slim={slim} hasDescription />
  ));
