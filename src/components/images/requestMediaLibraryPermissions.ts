/*
 * Asks for photo access on iOS and throws when it is refused, so a caller that awaits this opens
 * the picker only with access. Other platforms pass straight through.
 */
import { requestMediaLibraryPermissionsAsync } from 'expo-image-picker';
import { Platform } from 'react-native';
import { showAlert } from '@/platform/showAlert';
import { openBrimlarkSettings } from '@/routing/urls';

/** Requests photo library access on platforms whose picker requires it. */
export const requestMediaLibraryPermissions = async () => {
  if (Platform.OS !== 'ios') return;
  const { granted, accessPrivileges } = await requestMediaLibraryPermissionsAsync();
  // With limited access the user has shared some of the photos, which is enough to pick one.
  if (granted || accessPrivileges === 'limited') return;
  showAlert('Brimlark needs permission to access your photos', undefined, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Open settings', onPress: () => void openBrimlarkSettings() },
  ]);
  throw new Error('Camera access not granted');
};
