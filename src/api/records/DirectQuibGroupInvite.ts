/** Who may join through an invite link. An empty record admits everyone. */
export type DirectQuibGroupInviteCriteria = {
  /** "follows" admits only people whom the group's host follows. */
  followers?: 'everyone' | 'follows';
  /** Collection slugs or CAIP-10 ids that a joining user must hold. */
  hasCollectionIds?: string[];
};

/** Empty for a group that has no invite link yet. */
export type DirectQuibGroupInviteRecord = {
  inviteCode?: string;
  conversationId?: string;
  name?: string;
  photoUrl?: string;
  participantCount?: number;
  expired?: boolean;
  criteria?: DirectQuibGroupInviteCriteria;
  /** Whether the viewer meets each criterion that applies. */
  meetsCriteria?: { followers?: boolean; hasCollectionIds?: boolean };
};
