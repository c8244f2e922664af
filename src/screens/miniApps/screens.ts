/*
 * Maps the route names of the mini app screens to functions that return them.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { AppFrameScreen } from './AppFrame/AppFrameScreen';
import { FeaturedFramesScreen } from './FeaturedFrames/FeaturedFramesScreen';
import { FrameSettingsScreen } from './FrameSettings/FrameSettingsScreen';
import { FramesHomeScreen } from './FramesHome/FramesHomeScreen';
import { FramesHomeSettingsScreen } from './FramesHomeSettings/FramesHomeSettingsScreen';

/**
 * The functions read the imported screens when they are called, not when the table is built. With
 * satisfies the compiler checks the shape but keeps the exact route names in the type.
 */
export const miniAppsScreens = {
  AppFrame: () => AppFrameScreen,
  FeaturedFrames: () => FeaturedFramesScreen,
  FrameSettings: () => FrameSettingsScreen,
  FramesHome: () => FramesHomeScreen,
  FramesHomeSettings: () => FramesHomeSettingsScreen,
} satisfies ScreenTable;
