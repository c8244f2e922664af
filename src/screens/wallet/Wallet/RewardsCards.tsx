/*
 * Draws the two reward cards of the wallet: one that asks the user to fund it, and one that says
 * the halo is on its way. Both fill the same card layout, which places the user's avatar partly
 * beyond the right edge and keeps the text clear of it. The avatar's diameter drives both its size
 * and the text margin, so the two stay in step.
 */
import { WebBrowserPresentationStyle } from 'expo-web-browser';
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import type { NumberOrText } from '@/api/records/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { AvatarWithGradientBorder } from '@/components/images/AvatarWithGradientBorder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CheckIcon } from '@/components/wallet/icons';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { useNavigate } from '@/routing/useNavigationMethods';
import { walletRewardsHelpUrl } from '@/settings';
import { useCopyWalletAddress } from './useCopyWalletAddress';

const fullDiameter = 150;
/**
 * The halo sits this far outside the card's right edge, where the card's hidden overflow cuts it
 * off. The visible part is the diameter minus this: 150 - 70 leaves 80, which is the right margin
 * the texts get.
 */
const overhang = 70;

type CardProps = PropsWithChildren<{ title: string; text: ReactNode; diameter: number }>;

const Card = ({ title, text, diameter, children }: CardProps) => {
  const { colors } = useTheme();
  const { pfp } = useCurrentUser_UNSAFE();
  return (
    <View style={[styles.card, { backgroundColor: colors.bgElevated }]}>
      <View style={styles.halo}>
        <AvatarWithGradientBorder pfpUrl={pfp?.url} diameter={diameter} extraPadding />
      </View>
      <View style={[styles.texts, { marginRight: diameter - overhang }]}>
        <Text2 size="lg" weight="semibold">
          {title}
        </Text2>
        {text}
      </View>
      <View style={styles.buttons}>{children}</View>
    </View>
  );
};

/**
 * A failure to open the browser ends in trackError, so the press handler never leaves a rejected
 * promise behind.
 */
const learnMore = () =>
  openInAppBrowser(walletRewardsHelpUrl, { presentationStyle: WebBrowserPresentationStyle.POPOVER }).catch(
    trackError,
  );

export const RewardsCard = ({ address, etherToFund }: { address: string; etherToFund: NumberOrText }) => {
  // The diameter shrinks in proportion on windows narrower than 393 and is capped at 150 on wider
  // ones. A width of 320 gives about 122, and with it a text margin of about 52.
  const { width } = useWindowDimensions();
  // The copied flag drives both the title and the icon of the button below, whose fixed width
  // keeps it from resizing when the title changes.
  const { copyAddress, copied } = useCopyWalletAddress(
    address,
    SharedAmpEvent.PressWalletCopySelfAddressOnLaunchCard,
  );
  return (
    <Card
      title="Fund your wallet and stand out"
      diameter={Math.min(fullDiameter, (fullDiameter * width) / 393)}
      text={
        <Text2 size="sm" color="muted">
          {'Add '}
          <Text2 size="sm">{`${etherToFund} Base ETH`}</Text2>
          {' to your wallet and stand out with a limited\u2011time halo around your profile.'}
        </Text2>
      }
    >
      <ButtonV2 title="Learn more" variant="secondary" height="sm" xPadding="sm" onPress={learnMore} />
      <ButtonV2
        title={copied ? 'Address copied' : 'Copy address'}
        Icon={copied ? CheckIcon : CopyIcon}
        height="sm"
        width={163}
        onPress={copyAddress}
      />
    </Card>
  );
};

/**
 * This card uses the full diameter at any window width, unlike the funding card. Disabled affects
 * only the swap button.
 */
export const RewardsCardPending = ({ disabled }: { disabled: boolean }) => {
  const navigate = useNavigate();
  return (
    <Card
      title="Wallet funded!"
      diameter={fullDiameter}
      text={
        <Text2 size="sm" color="muted">
          Your profile outline will be visible in a few minutes. Try swapping tokens or exploring frames while
          you wait.
        </Text2>
      }
    >
      <ButtonV2 title="Swap Now" height="sm" disabled={disabled} onPress={() => navigate('WalletSwap', {})} />
    </Card>
  );
};

/**
 * With top and bottom both 0, the halo spans the card's height and centres the avatar in it,
 * without adding to that height.
 */
const styles = StyleSheet.create({
  card: { padding: sizes.s3, gap: sizes.s3, borderRadius: 12, overflow: 'hidden' },
  halo: { position: 'absolute', top: 0, bottom: 0, right: -overhang, justifyContent: 'center' },
  texts: { gap: sizes.s1 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: sizes.s2 },
});
