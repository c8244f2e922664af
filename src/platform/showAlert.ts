import { Alert } from 'react-native';
import type { AlertButton } from './alertButton';

/** The system's alert. Without buttons it has one, "OK". */
export const showAlert = (title: string, message = '', buttons?: AlertButton[]) =>
  Alert.alert(title, message, buttons);
