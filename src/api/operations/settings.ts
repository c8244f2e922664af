import { bare, get, patch, post } from './operation';

type Fields = Record<string, unknown>;

export const settingsOperations = {
  resetToNewUserExperience: bare.put('/v1/reset-to-new-user-experience'),
  getMutedKeywords: bare.get('/v2/get-muted-keywords'),
  addMuteKeyword: post<{
    keyword: string;
    properties: { channels: boolean; frames: boolean; notifications: boolean };
  }>('/v2/mute-keyword'),
  getMutedKeyword: get<{ keyword: string }>('/v2/muted-keyword'),
  sendPushNotification: post<Record<string, never>>('/v2/send-push-notification'),
  removeMuteKeyword: post<{ keyword: string }>('/v2/unmute-keyword'),
  getUserPreferences: bare.get('/v2/user-preferences'),
  setUserPreferences: patch<{ preferences: Fields }>('/v2/user-preferences'),
};
