/*
 * Puts a help button in the header of the screen that calls the hook, which opens the storage help
 * page.
 */
import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { storageHelpUrl } from '@/settings';

const StorageHelpButton = () => (
  <HeaderIcon
    name="information-circle-outline"
    label="About storage"
    onPress={() => openAddress(storageHelpUrl).catch(trackError)}
  />
);

export const useStorageHelpButton = () => {
  const navigation = useNavigation();
  // A layout effect sets the option before the screen is painted, so the button doesn't appear
  // late.
  useLayoutEffect(() => navigation.setOptions({ headerRight: () => <StorageHelpButton /> }), [navigation]);
};
