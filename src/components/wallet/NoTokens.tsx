import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useCopyText } from '@/components/buttons/useCopyText';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CheckIcon, CoinsIcon } from './icons';

const EmptyWallet = ({
  address,
  what,
  color,
}: {
  address: string;
  what: string;
  color: 'faint' | 'muted';
}) => {
  const { colors } = useTheme();
  const { copy, copied } = useCopyText({ text: address });
  return (
    <View style={styles.empty}>
      <CoinsIcon size={64} color={colors.textFaint} strokeWidth={1} />
      <Text2 color={color} align="center">
        {`No tokens yet. Copy your address and send ${what} from another wallet or exchange to get started.`}
      </Text2>
      <ButtonV2
        title={copied ? 'Address copied' : 'Copy address'}
        Icon={copied ? CheckIcon : CopyIcon}
        variant="secondary"
        height="sm"
        onPress={copy}
      />
    </View>
  );
};

export const NoTokens = ({ address }: { address: string }) => (
  <EmptyWallet address={address} what="funds" color="faint" />
);

export const YourTokensListEmpty = ({ address }: { address: string }) => (
  <EmptyWallet address={address} what="tokens" color="muted" />
);

const styles = StyleSheet.create({ empty: { alignItems: 'center', gap: sizes.s4, padding: sizes.s8 } });
