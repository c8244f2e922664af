import { File, Paths } from 'expo-file-system';
import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { Platform } from 'react-native';
import { pictureFileName } from './pictureFileName';

// Android 11 and later need no permission to save images.
const asksForPermission = Platform.OS === 'ios' || Number(Platform.Version) < 30;

/** False if the user denies permission to add photos. */
export const mayAddToPhotos = async () => !asksForPermission || (await requestPermissionsAsync(true)).granted;

/** Downloads an image to the photo library. */
export const savePicture = async (address: string) => {
  const directory = Platform.OS === 'ios' ? Paths.cache : Paths.document;
  const unique = `${Date.now()}${Math.floor(Math.random() * 9999)}`;
  const path = Paths.join(directory, `${unique}_${pictureFileName(address)}`);
  await File.downloadFileAsync(address, new File(path));
  await Asset.create(path);
};
