/*
 * Declares the shape of the location state, a context for it and the hook that reads it. Where no
 * provider supplies a value, location counts as turned off and both setters do nothing.
 */
import { createContext, use } from 'react';
import { forwarded } from '@/utilities/forwardedContexts';

export type KnownPoint = { latitude: number; longitude: number };

export type LocationPermission = {
  permission?: string;
  /** The user wants to be prompted after travelling. */
  locationEnabled: boolean;
  locationInfo?: KnownPoint;
  setPermission: (permission: string) => void;
  saveLocationEnabled: (isEnabled: boolean) => void;
};

export const LocationPermissionContext = forwarded(
  createContext<LocationPermission>({
    locationEnabled: false,
    setPermission: () => {},
    saveLocationEnabled: () => {},
  }),
);

export const useLocationPermission = () => use(LocationPermissionContext);
