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
      // Android would ask people whose location is off to turn it on, at each start.
      { accuracy: Accuracy.Lowest, distanceInterval: 100, mayShowUserSettingsDialog: false },
      ({ coords: { latitude, longitude } }) => listener({ latitude, longitude }),
    );
    return () => subscription.remove();
  },
};
