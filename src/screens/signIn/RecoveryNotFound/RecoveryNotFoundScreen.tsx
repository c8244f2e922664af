import { buildScreen } from '@/components/screen/buildScreen';
import { Notice } from '../RecoveryStart/Notice';

export const RecoveryNotFoundScreen = buildScreen({ name: 'RecoveryNotFound' }, () => (
  <Notice
    title="No recovery in progress"
    message="Open this link on the device you started the recovery on"
  />
));
