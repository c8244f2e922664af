/** The origin of the network's web pages; the app opens links to it itself. */
export const webOrigin = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://vellomire.com';
