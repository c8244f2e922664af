import { Platform } from 'react-native';

/** On iOS a modal starts below the status bar and covers the tab bar. */
export const modalInsets = { insetTop: Platform.OS === 'android', insetBottom: Platform.OS === 'ios' };
