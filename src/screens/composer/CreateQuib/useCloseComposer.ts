import { useNavigation } from '@react-navigation/native';
import { useComposer } from './ComposerProvider';

/** Leaves the composer and clears its autosave. */
export const useCloseComposer = () => {
  const { discard } = useComposer();
  // The screen's own navigation: a late call must not pop whichever screen is in front by then.
  const navigation = useNavigation();
  return () => {
    discard();
    if (navigation.isFocused()) navigation.goBack();
  };
};
