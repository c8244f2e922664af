/*
 * Receives the token and email of an opened recovery link and puts them in the recovery store, or
 * shows a notice if either is missing.
 */
import { useRecoveryStore } from '@/account/RecoveryStore';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { useOnMount } from '@/utilities/hooks';
import { Notice } from './Notice';

const Start = (link: { token: string; email: string }) => {
  const { startRecovery } = useRecoveryStore();
  // The recovery screens then replace this one.
  useOnMount(() => startRecovery(link));
  return null;
};

const RecoveryStartScreenContent = ({ route }: ScreenProps<'RecoveryStart'>) => {
  const { token, email } = route.params;
  // An empty string counts as missing too. Start is a separate component so that its mount effect
  // runs only with both values present.
  return token && email ? (
    <Start token={token} email={email} />
  ) : (
    <Notice message="Invalid link. Please generate a new one and try again." />
  );
};

export const RecoveryStartScreen = buildScreen({ name: 'RecoveryStart' }, RecoveryStartScreenContent);
