import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { Linking } from 'react-native';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { trackError } from '@/errors/trackError';
import { storageHelpUrl } from '@/settings';

const StorageHelpButton = () => (
  <HeaderIcon
    name="information-circle-outline"
    label="About storage"
    onPress={() => Linking.openURL(storageHelpUrl).catch(trackError)}
  />
);

export const useStorageHelpButton = () => {
  const navigation = useNavigation();
  useLayoutEffect(() => navigation.setOptions({ headerRight: () => <StorageHelpButton /> }), [navigation]);
};
