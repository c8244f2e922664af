/*
 * Checks link parameters in a fixed order and returns at the first problem, so a link with several
 * faults reports one.
 */
import Octicons from '@expo/vector-icons/Octicons';

export type LegacyParams = { name?: string; icon?: string; actionType?: string; postUrl?: string };

export type LegacyAction = { name: string; octicon: string; action: { actionType: 'post'; postUrl: string } };

/**
 * Holds own keys only, so inherited names such as "constructor" are rejected.
 */
const validQuibActionIcons = Object.keys(Octicons.glyphMap);

/** The action that a link describes, or the first thing wrong with it. */
export const validateLegacyAction = ({
  name,
  icon,
  actionType,
  postUrl,
}: LegacyParams): LegacyAction | string => {
  if (!name) return 'Missing name';
  if (name.length > 20) return 'Name must <= 20 characters';
  if (!icon) return 'Missing icon';
  if (!validQuibActionIcons.includes(icon)) return 'Invalid icon';
  if (!actionType) return 'Missing action type';
  // Also narrows actionType to the literal that LegacyAction requires.
  if (actionType !== 'post') return 'Invalid action type';
  if (!postUrl) return 'Missing post URL';
  return { name, octicon: icon, action: { actionType, postUrl } };
};
