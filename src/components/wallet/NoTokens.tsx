import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useCopyText } from '@/components/buttons/useCopyText';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { Empty } from '@/components/states/Empty';
import { CheckIcon } from './icons';

/** For an empty wallet: how to fill it. */
export const NoTokens = ({ address }: { address: string }) => {
  const { copy, copied } = useCopyText({ text: address });
  return (
    <Empty
      justify="start"
      icon="credit-card"
      message="No tokens yet."
      subMessage="Copy your address and send funds from another wallet or exchange to get started."
    >
      <ButtonV2
        title={copied ? 'Address copied' : 'Copy address'}
        Icon={copied ? CheckIcon : CopyIcon}
        variant="secondary"
        height="sm"
        onPress={copy}
      />
    </Empty>
  );
};
