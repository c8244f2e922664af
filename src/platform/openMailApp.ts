import { startActivityAsync } from 'expo-intent-launcher';
// biome-ignore lint/correctness/useReactNativePlatformComponents: only iOS uses it
import { ActionSheetIOS, Linking, Platform } from 'react-native';

const newTask = 0x10000000;

/** iOS only reports apps as installed if `app.config.ts` lists their schemes. */
const mailApps = [
  { name: 'Mail', url: 'message://' },
  { name: 'Gmail', url: 'googlegmail://' },
  { name: 'Outlook', url: 'ms-outlook://' },
  { name: 'Yahoo Mail', url: 'ymail://' },
  { name: 'Proton Mail', url: 'protonmail://' },
  { name: 'Spark', url: 'readdle-spark://' },
];

const findInstalled = async () => {
  const areInstalled = await Promise.all(mailApps.map(({ url }) => Linking.canOpenURL(url)));
  return mailApps.filter((_, index) => areInstalled[index]);
};

/** Resolves to the index of the chosen app. "Cancel" comes after the last one. */
const choose = (apps: typeof mailApps) => {
  const options = [...apps.map(({ name }) => name), 'Cancel'];
  return new Promise<number>(resolve =>
    ActionSheetIOS.showActionSheetWithOptions({ options, cancelButtonIndex: apps.length }, resolve),
  );
};

const openChosenApp = async () => {
  const apps = await findInstalled();
  const app = apps[apps.length > 1 ? await choose(apps) : 0];
  if (app) await Linking.openURL(app.url);
  return apps.length > 0;
};

/** Opens a mail app at its inbox; false when there is none. Android asks by itself where there are several. */
export const openMailApp = async (): Promise<boolean> => {
  try {
    if (Platform.OS === 'ios') return await openChosenApp();
    await startActivityAsync('android.intent.action.MAIN', {
      category: 'android.intent.category.APP_EMAIL',
      flags: newTask,
    });
    return true;
  } catch {
    return false;
  }
};
