import { Alert, Platform } from 'react-native';
import { copyStoredPhrase } from '@/components/onboarding/storedPhrase';
import { showAlert } from '@/platform/showAlert';

/** For users whom support is helping with a locked account. Only iOS has a text prompt. */
export const openSupportPrompt = ({ signOut }: { signOut: () => Promise<void> }) => {
  if (Platform.OS !== 'ios') return;
  const commands = new Map<string, () => unknown>([
    ['take_seedtext', copyStoredPhrase],
    ['purge_seedtext', signOut],
  ]);
  Alert.prompt('Secret Menu', 'What are you trying to do?', text => {
    const command = commands.get(text.trim());
    if (command) command();
    else showAlert('Unrecognized command');
  });
};
