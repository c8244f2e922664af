/*
 * Provides positions through the browser's geolocation API, passing on only latitude and
 * longitude. Asking for permission means requesting a position: only an explicit denial counts as
 * one, while a timeout or an unavailable position says nothing against the permission and counts
 * as granted.
 */
import type { PositionService } from './deviceServices';

export const positionService: PositionService = {
  readPermission: async () => {
    const { state } = await navigator.permissions.query({ name: 'geolocation' });
    // Only `prompt` has another name in the app; `granted` and `denied` are the same.
    return state === 'prompt' ? 'undetermined' : state;
  },
  // A browser asks for the permission when a position is first requested.
  requestPermission: () =>
    new Promise(resolve =>
      navigator.geolocation.getCurrentPosition(
        () => resolve('granted'),
        error => resolve(error.code === error.PERMISSION_DENIED ? 'denied' : 'granted'),
        { maximumAge: Number.POSITIVE_INFINITY, timeout: 1000 },
      ),
    ),
  watch: async listener => {
    const id = navigator.geolocation.watchPosition(({ coords: { latitude, longitude } }) =>
      listener({ latitude, longitude }),
    );
    return () => navigator.geolocation.clearWatch(id);
  },
};
