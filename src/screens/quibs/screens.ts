/*
 * Maps the route names of the quib screens to functions that return their components. The wrapping
 * means an imported screen is read when its entry is called, not when the table is built.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { QuibScreen } from './Quib/QuibScreen';
import { ActionsScreen } from './QuibActions/ActionsScreen';
import { AddQuibActionScreen } from './QuibActions/AddQuibActionScreen';
import { DiscoverQuibActionsScreen } from './QuibActions/DiscoverQuibActionsScreen';
import { SelectQuibActionScreen } from './QuibActions/SelectQuibActionScreen';
import { QuibQuotesScreen } from './QuibReactions/QuibQuotesScreen';
import { QuibReactionUsersScreen } from './QuibReactions/QuibReactionUsersScreen';
import { QuibRequibUsersScreen } from './QuibReactions/QuibRequibUsersScreen';
import { QuibWatchUsersScreen } from './QuibReactions/QuibWatchUsersScreen';

/**
 * The satisfies check holds the table to ScreenTable while keeping its exact keys in the inferred
 * type, which an annotation would widen.
 */
export const quibsScreens = {
  Actions: () => ActionsScreen,
  AddQuibAction: () => AddQuibActionScreen,
  DiscoverQuibActions: () => DiscoverQuibActionsScreen,
  SelectQuibAction: () => SelectQuibActionScreen,
  Quib: () => QuibScreen,
  QuibQuotes: () => QuibQuotesScreen,
  QuibReactionUsers: () => QuibReactionUsersScreen,
  QuibRequibUsers: () => QuibRequibUsersScreen,
  QuibWatchUsers: () => QuibWatchUsersScreen,
} satisfies ScreenTable;
