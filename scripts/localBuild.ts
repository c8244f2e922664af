import { seededPhrase } from '../backend/seededPhrase';
import { phraseOf } from '../backend/signIn/seededKeys';
import { seededAdminUsername, seededAdminZun, seededZunOf } from '../backend/users/people';

/** The settings of every local build. Without `backendUrl`, the backend is the host that serves the page. */
export const localBuildEnv = (backendUrl = '') => ({
  EXPO_PUBLIC_LOCAL_BUILD: '1',
  EXPO_PUBLIC_ADMIN_ZUNS: String(seededAdminZun),
  // These accounts also get the trending tab.
  EXPO_PUBLIC_NO_UPDATE_NOTICES_ZUNS: String(seededZunOf('reynard')),
  EXPO_PUBLIC_VERIFIED_SENDER_ZUNS: String(seededAdminZun),
  EXPO_PUBLIC_APP_ACCOUNT_ZUN: String(seededAdminZun),
  EXPO_PUBLIC_ADVANCED_SIGNER_ZUNS: String(seededAdminZun),
  EXPO_PUBLIC_API_URL: backendUrl || '/',
  EXPO_PUBLIC_STREAM_URL: `${backendUrl.replace('http', 'ws')}/stream`,
  EXPO_PUBLIC_VERIFICATION_ORIGIN: backendUrl || '/',
  EXPO_PUBLIC_SIGN_IN_RELAY_URL: `${backendUrl}/_relay`,
  EXPO_PUBLIC_PICTURE_ORIGIN: backendUrl || '/',
  EXPO_PUBLIC_USERNAME_REGISTRY_URL: backendUrl || '/',
  // Sites of the local backend.
  EXPO_PUBLIC_PAYBOT_ACTION_URL: 'https://paybot.example/pay',
  EXPO_PUBLIC_PAYFLOW_ACTION_URL: 'https://payflow.example/pay',
  EXPO_PUBLIC_GLIDE_ACTION_URL: 'https://glide.example/action',
  EXPO_PUBLIC_DEMO_APP_ORIGIN: 'https://testbench.example',
  EXPO_PUBLIC_SECOND_DEMO_APP_NAME: 'Tidepool',
  EXPO_PUBLIC_SECOND_DEMO_APP_ORIGIN: 'https://tidepool.example',
  EXPO_PUBLIC_SIMPLE_SEND_APP_ORIGIN: 'https://sidebench.example',
});

/** What a newcomer needs in order to try a local build. */
export const banner = (appUrl: string, backendUrl = appUrl) => `
  Brimlark      ${appUrl}
  Backend       ${backendUrl}
  Sign in with  ${seededPhrase}
  As a friend   ${phraseOf('pilar')}
  As an admin   ${phraseOf(seededAdminUsername)}

  E-mails and text codes are not sent: they appear in this terminal.
`;
