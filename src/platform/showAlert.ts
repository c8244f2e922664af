import { Alert } from 'react-native';
import type { AlertButton } from './alertButton';

/** Shows a system alert, with a single "OK" button by default. Tapping outside acts as the cancel button. */
export const showAlert = (title: string, message = '', buttons?: AlertButton[]) => {
  const cancel = buttons?.find(({ style }) => style === 'cancel');
  Alert.alert(title, message, buttons, { cancelable: !!cancel, onDismiss: cancel?.onPress });
};
