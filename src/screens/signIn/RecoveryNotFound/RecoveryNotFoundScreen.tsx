/*
 * Tells the user that the opened link belongs to a recovery started on another device, with a way
 * back to the first screen.
 */
import { buildScreen } from '@/components/screen/buildScreen';
import { Notice } from '../RecoveryStart/Notice';

const RecoveryNotFoundScreenContent = () => (
  <Notice
    title="No recovery in progress"
    message="Open this link on the device you started the recovery on"
  />
);

export const RecoveryNotFoundScreen = buildScreen(
  { name: 'RecoveryNotFound' },
  RecoveryNotFoundScreenContent,
);
