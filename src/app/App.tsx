/*
 * Assembles the root of the app: the gesture handler outside, then the persisted query cache, then
 * the other providers around the navigation.
 */
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { PersistedCacheProvider, persistQueryClient } from '@/api/cache/PersistedCacheProvider';
import { Navigation } from '@/navigation/Navigation';
import { tapSource } from '@/platform/watchTaps';
import { nest } from '@/utilities/nest';
import { providers } from './providers';

/**
 * The client, its persistence and the element tree are made once, when the module loads. Creating
 * them inside `App` would start with an empty cache on each render.
 */
const queryClient = createQueryClient();
const persisted = persistQueryClient(queryClient);
const app = nest(providers, <Navigation />);

export const App = () => (
  <GestureHandlerRootView style={styles.root} {...tapSource}>
    <PersistedCacheProvider queryClient={queryClient} persisted={persisted}>
      {app}
    </PersistedCacheProvider>
  </GestureHandlerRootView>
);

const styles = StyleSheet.create({ root: { flex: 1 } });
