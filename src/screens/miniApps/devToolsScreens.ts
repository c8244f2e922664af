/*
 * Maps the route names of the developer tools to functions that return their screens, checked
 * against ScreenTable without losing the exact names.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { DevToolsScreen } from './DevTools/DevToolsScreen';
import { DevToolsDomainsScreen } from './DevToolsDomains/DevToolsDomainsScreen';
import { DevToolsFramesScreen } from './DevToolsFrames/DevToolsFramesScreen';

export const devToolsScreens = {
  DevTools: () => DevToolsScreen,
  DevToolsDomains: () => DevToolsDomainsScreen,
  DevToolsFrames: () => DevToolsFramesScreen,
} satisfies ScreenTable;
