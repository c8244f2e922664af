/*
 * Declares the endpoints for preferences, muted keywords and push notifications.
 */
import type { UserPreferences } from '@/api/records/UserPreferences';
import { bare, get, patch, post } from './operation';

/**
 * Travels both ways: sent whole to mute a keyword, and returned when muted keywords are read.
 */
export type MutedKeywordRecord = {
  keyword: string;
  properties: { channels: boolean; frames: boolean; notifications: boolean };
};

/**
 * Unmuting sends just the keyword, without its properties. For bare.get the sole type argument is
 * the result, not the input.
 */
export const settingsOperations = {
  resetToNewUserExperience: bare.put('/v1/reset-to-new-user-experience'),
  getMutedKeywords: bare.get<{ mutedKeywords: MutedKeywordRecord[]; keywords?: string[] }>(
    '/v2/get-muted-keywords',
  ),
  addMuteKeyword: post<MutedKeywordRecord>('/v2/mute-keyword'),
  getMutedKeyword: get<{ keyword: string }, { mutedKeyword: MutedKeywordRecord }>('/v2/muted-keyword'),
  sendPushNotification: post<Record<string, never>>('/v2/send-push-notification'),
  removeMuteKeyword: post<{ keyword: string }>('/v2/unmute-keyword'),
  getUserPreferences: bare.get<{ preferences: UserPreferences }>('/v2/user-preferences'),
  setUserPreferences: patch<{ preferences: UserPreferences }>('/v2/user-preferences'),
};
