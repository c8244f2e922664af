import { startActivityAsync } from 'expo-intent-launcher';
import { Linking, Platform } from 'react-native';

const newTask = 0x10000000;

/** Opens the mail app at its inbox; false when there is none. */
export const openMailApp = async (): Promise<boolean> => {
  try {
    if (Platform.OS === 'ios') await Linking.openURL('message://');
    else
      await startActivityAsync('android.intent.action.MAIN', {
        category: 'android.intent.category.APP_EMAIL',
        flags: newTask,
      });
    return true;
  } catch {
    return false;
  }
};
