import { BottomSheetScrollView } from '@gorhom/bottom-sheet';

/** For long content in a sheet or prompt: scrolls, and drags the sheet when pulled at the top. */
export const PromptScrollView = BottomSheetScrollView;
