import { File, Paths } from 'expo-file-system';
import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { Platform } from 'react-native';
import { pictureFileName } from './pictureFileName';

// Later systems take an app's pictures without asking.
const asksForPermission = Platform.OS === 'ios' || Number(Platform.Version) < 30;

/** False when the person doesn't let the app add to their photos. */
export const mayAddToPhotos = async () => !asksForPermission || (await requestPermissionsAsync(true)).granted;

/** Puts a picture from the network among the phone's photos. */
export const savePicture = async (address: string) => {
  const directory = Platform.OS === 'ios' ? Paths.cache : Paths.document;
  const unique = `${Date.now()}${Math.floor(Math.random() * 9999)}`;
  const path = Paths.join(directory, `${unique}_${pictureFileName(address)}`);
  await File.downloadFileAsync(address, new File(path));
  await Asset.create(path);
};
