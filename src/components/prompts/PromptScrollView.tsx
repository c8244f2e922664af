import { BottomSheetScrollView } from '@gorhom/bottom-sheet';

/** For long content in a sheet or a prompt: it scrolls, and at its top a pull moves the sheet. */
export const PromptScrollView = BottomSheetScrollView;
