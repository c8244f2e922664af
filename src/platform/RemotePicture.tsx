export { Image as RemotePicture } from 'expo-image';
