import { createSoftwareModule } from './software/softwareModule';
import { VellomireAsyncDataStore } from './VellomireAsyncDataStore';
import { VellomireCryptographyKeyStore } from './VellomireCryptographyKeyStore';

/** The app's only key store and data store. Neither does any work until it is called. */
export const stores = {
  keyStore: new VellomireCryptographyKeyStore('vellomire', createSoftwareModule()),
  dataStore: new VellomireAsyncDataStore(),
};

export type Stores = typeof stores;

export const useVellomireCryptographyKeyStore = (): Pick<Stores, 'keyStore'> => stores;
export const useVellomireAsyncDataStore = (): Pick<Stores, 'dataStore'> => stores;
