import type { ChannelUpdate } from '@/api/channels/ownedChannels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';

export type DetailsForm = { name: string; description: string; title: string; target: string };

export const nameField = { maxLength: 32, placeholder: 'Enter channel display name' };

export const descriptionField = {
  maxLength: 256,
  multiline: true,
  numberOfLines: 4,
  placeholder: 'Share what your community is about …',
};

export const tidyChannelText = (text: string) => text.trim().replace('\n', ' ');

export const toDetailsForm = ({ name = '', description = '', headerAction }: ChannelRecord): DetailsForm => ({
  name,
  description,
  title: headerAction?.title ?? '',
  target: headerAction?.target ?? '',
});

/** The fields that differ from what the form was filled with; undefined if there are none. */
export const detailsUpdate = (initial: DetailsForm, form: DetailsForm, imageUrl?: string) => {
  const { name, description, title, target } = form;
  const update: Omit<ChannelUpdate, 'key'> = {};
  if (imageUrl) update.imageUrl = imageUrl;
  if (name !== initial.name) update.name = tidyChannelText(name);
  if (description !== initial.description) update.description = tidyChannelText(description);
  if (title !== initial.title || target !== initial.target) update.headerAction = { title, target };
  return Object.keys(update).length ? update : undefined;
};

const CHANNEL_KEY_VALIDATION_REGEX = /^[0-9a-z][0-9a-z-]{0,15}$/;

type Verdict = { key: string; valid: boolean; available: boolean };

/** What is wrong with a proposed key. The server's verdict counts only for the key that it was given for. */
export const keyProblem = (key: string, verdict?: Verdict, isOwned = false) => {
  const { valid = true, available = true } = verdict?.key === key ? verdict : {};
  if (!key) return undefined;
  if (!valid || !CHANNEL_KEY_VALIDATION_REGEX.test(key))
    return 'Use only a-z, 0-9, and dashes (not at start)';
  if (available) return undefined;
  // Whoever left before a new channel opened would otherwise pay for one with another name.
  return isOwned ? `You already own the channel ${key}` : `Channel name ${key} is not available`;
};
