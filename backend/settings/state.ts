import type { UserPreferences } from '@/api/records/UserPreferences';
import { definePersonState } from '../core/state';

export const preferencesOf = definePersonState((): UserPreferences => ({}));
