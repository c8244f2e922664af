import { Platform, Share } from 'react-native';
import type { SharedAddress, ShareResult } from './sharedAddress';

/** Opens the system's share sheet and resolves when it has closed. */
export const shareUrl = async ({ title, url }: SharedAddress): Promise<ShareResult> => {
  const content = Platform.OS === 'ios' ? { title, url } : { title, message: url };
  const { action } = await Share.share(content);
  return { action: action === Share.dismissedAction ? 'dismissedAction' : 'sharedAction' };
};
