import type { ScreenTable } from '@/components/screen/buildScreen';
import { ComposerActionScreen } from './ComposerAction/ComposerActionScreen';
import { CreateQuibScreen } from './CreateQuib/CreateQuibScreen';
import { DraftQuibsScreen } from './DraftQuibs/DraftQuibsScreen';
import { PreviewQuibScreen } from './PreviewQuib/PreviewQuibScreen';

export const composerScreens = {
  ComposerAction: () => ComposerActionScreen,
  CreateQuib: () => CreateQuibScreen,
  DraftQuibs: () => DraftQuibsScreen,
  PreviewQuib: () => PreviewQuibScreen,
} satisfies ScreenTable;
