/*
 * Shows a placeholder for a first load that failed, and retries both on a press and through the
 * back-online hook.
 */
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useRetryWhenBackOnline } from '@/components/screen/useRetryWhenBackOnline';
import { Empty } from '@/components/states/Empty';

type Props = {
  /**
   * Goes into the sentence as it stands, so it carries its own "your" where one is wanted.
   */
  of: 'your tokens' | 'your activity' | 'your collections' | 'your NFTs' | 'token holders';
  retry: () => unknown;
};

export const FirstLoadFailure = ({ of, retry }: Props) => {
  useRetryWhenBackOnline(retry);
  return (
    <Empty
      justify="start"
      icon="clock"
      subMessage={`It's taking a little longer than usual to load ${of}. Please check back shortly.`}
    >
      <ButtonV2 title="Retry" variant="secondary" height="sm" onPress={() => void retry()} />
    </Empty>
  );
};
