import { Alert } from 'react-native';
import type { AlertButton } from './alertButton';

/** The system's alert. Without buttons it has one, "OK". A press beside it is one on the button that cancels. */
export const showAlert = (title: string, message = '', buttons?: AlertButton[]) => {
  const cancel = buttons?.find(({ style }) => style === 'cancel');
  Alert.alert(title, message, buttons, { cancelable: !!cancel, onDismiss: cancel?.onPress });
};
