/*
 * Maps screen names to functions that return the screen.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { NotFoundScreen } from './NotFound/NotFoundScreen';

export const appScreens = {
  NotFound: () => NotFoundScreen,
} satisfies ScreenTable;
