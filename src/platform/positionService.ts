import {
  Accuracy,
  getForegroundPermissionsAsync,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from 'expo-location';
import type { PositionService } from './deviceServices';

export const positionService: PositionService = {
  readPermission: async () => (await getForegroundPermissionsAsync()).status,
  requestPermission: async () => (await requestForegroundPermissionsAsync()).status,
  watch: async listener => {
    const subscription = await watchPositionAsync(
      { accuracy: Accuracy.Lowest, distanceInterval: 100 },
      ({ coords: { latitude, longitude } }) => listener({ latitude, longitude }),
    );
    return () => subscription.remove();
  },
};
