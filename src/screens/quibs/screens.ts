import type { ScreenTable } from '@/components/screen/buildScreen';
import { QuibScreen } from './Quib/QuibScreen';
import { QuibQuotesScreen } from './QuibReactions/QuibQuotesScreen';
import { QuibReactionUsersScreen } from './QuibReactions/QuibReactionUsersScreen';
import { QuibRequibUsersScreen } from './QuibReactions/QuibRequibUsersScreen';
import { QuibWatchUsersScreen } from './QuibReactions/QuibWatchUsersScreen';

export const quibsScreens = {
  Quib: () => QuibScreen,
  QuibQuotes: () => QuibQuotesScreen,
  QuibReactionUsers: () => QuibReactionUsersScreen,
  QuibRequibUsers: () => QuibRequibUsersScreen,
  QuibWatchUsers: () => QuibWatchUsersScreen,
} satisfies ScreenTable;
