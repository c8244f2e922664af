import type { ScreenTable } from '@/components/screen/buildScreen';
import { CreateStarterPackScreen } from './CreateStarterPack/CreateStarterPackScreen';
import { ExploreScreen } from './Explore/ExploreScreen';
import { StarterPackScreen } from './StarterPack/StarterPackScreen';
import { StarterPacksScreen } from './StarterPacks/StarterPacksScreen';

export const exploreScreens = {
  CreateStarterPack: () => CreateStarterPackScreen,
  Explore: () => ExploreScreen,
  StarterPack: () => StarterPackScreen,
  StarterPacks: () => StarterPacksScreen,
} satisfies ScreenTable;
