/** Where the network's own pages live: links there are recognised by the app. */
export const webOrigin = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://vellomire.com';
