/*
 * Sells a new channel: the user types a name, sees the yearly price and their balance, and swipes
 * to pay. The name and its checks come from useNewChannelKey, the price and the permission to
 * create from useChannelCreationInfo, and both must agree before the swipe is enabled. A confirmed
 * swipe creates the channel and then opens it; a failed one shows an alert and gives the user a
 * fresh swipe control.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useChannelCreationInfo, useCreateChannel } from '@/api/channels/ownedChannels';
import { Press } from '@/components/buttons/Press';
import { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { TextInput } from '@/components/fields/TextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { NewChannelHero } from '@/components/onboarding/illustrations';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openInAppBrowser } from '@/platform/openAddress';
import { useNavigationMethods, usePush } from '@/routing/useNavigationMethods';
import { channelHelpUrl, usernamePolicyUrl } from '@/settings';
import { formatNumber } from '@/utilities/numbers';
import { alertFailure } from '../saving';
import { useNewChannelKey } from './useNewChannelKey';

/**
 * Rejections are reported here, so press handlers can drop the returned promise.
 */
const openPage = (url: string) => openInAppBrowser(url).catch(trackError);

const Introduction = () => {
  const { colors, atoms } = useTheme();
  return (
    <View style={styles.group}>
      <Text2 size="2xl" weight="semibold" accessibilityRole="header">
        A home for your community
      </Text2>
      <Text2 color="muted">
        Create a space on Vellomire where you can bring people with shared interests together.{' '}
        <Press accessibilityLabel="About channels" onPress={() => openPage(channelHelpUrl)}>
          <Octicons name="info" size={14} color={colors.textFaint} />
        </Press>
      </Text2>
      <Text2 color="muted">
        Channel names have a{' '}
        <TextWithPress style={atoms.colorLink} onPress={() => openPage(usernamePolicyUrl)}>
          no squatting policy
        </TextWithPress>
        .
      </Text2>
    </View>
  );
};

/**
 * Used as the title of the swipe control, so the user confirms on the same amount that is sent
 * with the request.
 */
const Price = ({ amount }: { amount: number }) => (
  <View style={styles.line}>
    <Text2 weight="semibold">Pay</Text2>
    <Zint size="md" />
    <Text2 weight="semibold" numberOfLines={1}>{`${formatNumber(amount)} per year`}</Text2>
  </View>
);

/**
 * Without hit slop the touch area ends at the row's own edges and doesn't reach into the swipe
 * control above it.
 */
const Balance = ({ amount }: { amount: number }) => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  return (
    <Press
      hitSlop={0}
      onPress={() => push('Zints')}
      style={[styles.line, styles.balance]}
      pressedStyle={atoms.opacity75}
    >
      <Zint size="base" fill={colors.textFaint} />
      <Text2 size="sm" color="muted">
        You have{' '}
        <Text2 size="sm" color="muted" weight="semibold">
          {formatNumber(amount)}
        </Text2>{' '}
        zints
      </Text2>
      <Octicons name="arrow-right" size={14} color={colors.textFaint} />
    </Press>
  );
};

const CreateChannelScreenContent = () => {
  // The cost is both shown and sent. If it is zero or missing, the swipe control and the balance
  // are left out, so creation can't be started.
  const {
    channelCreationPossible,
    infoMessage,
    zintsCostPerYear: zintsCost,
    zintsBalance,
  } = useChannelCreationInfo().data;
  // isReady needs a nonempty key that equals its debounced copy and has no problem, so the swipe
  // stays locked while typing is ahead of the checks.
  const { key, isOwned, onChangeText, problem, isReady } = useNewChannelKey();
  const createChannel = useCreateChannel();
  const { trackEvent } = useAnalytics();
  const { afterWork } = useNavigationMethods();
  const navigation = useNavigation();
  // Counts failed creations and serves as the React key of the swipe control.
  const [attempt, setAttempt] = useState(0);

  const { run: create, isBusy } = useAsyncAction(
    async () => {
      // The name field isn't editable while this runs, so the key on screen stays the one being
      // created. wasOwned carries the ownership known before the request.
      await createChannel({ key, zintsCost, wasOwned: isOwned });
      trackEvent(SharedAmpEvent.CreateChannel);
      afterWork(({ popToTop, push }) => {
        // Going to the top first removes this form, so that back from the new channel doesn't
        // return to it. Focus is checked at the moment of navigating: if the user has opened
        // another screen meanwhile, that screen is kept and the channel is pushed over it.
        if (navigation.isFocused()) popToTop();
        push('Channel', { channelKey: key });
      });
    },
    {
      onError: error => {
        alertFailure('Error creating channel', error);
        // With autoReset off, the control stays confirmed after a swipe. Going from 0 to 1 changes
        // its key, which remounts it in its starting position for another try; after a success it
        // is left as it is.
        setAttempt(previous => previous + 1);
      },
    },
  );

  // The problem text always ends in a non-breaking space, so its line keeps its height when there
  // is no problem and the form doesn't jump when one appears.
  return (
    <ScrollView keyboardDismissMode="on-drag" contentContainerStyle={styles.content}>
      <View style={styles.hero}>
        <NewChannelHero />
      </View>
      <Introduction />
      {channelCreationPossible && (
        <View style={styles.group}>
          <TextInput
            placeholder="Choose a name"
            value={key}
            onChangeText={onChangeText}
            editable={!isBusy}
            maxLength={16}
            autoCorrect={false}
            spellCheck={false}
            clearButtonMode="never"
          />
          <View>
            <Text2 size="sm" color="muted">
              You can't change this later
            </Text2>
            <Text2 size="sm" color="danger" aria-live="polite">{`${problem ?? ''}\u00a0`}</Text2>
          </View>
        </View>
      )}
      {!channelCreationPossible && !!infoMessage && <Text2 color="danger">{infoMessage}</Text2>}
      {!!zintsCost && (
        <View>
          <SwipeToConfirm
            key={attempt}
            title={<Price amount={zintsCost} />}
            autoReset={false}
            disabled={!channelCreationPossible || !isReady}
            onConfirmed={create}
          />
          <Balance amount={zintsBalance} />
        </View>
      )}
    </ScrollView>
  );
};

export const CreateChannelScreen = buildScreen(
  { name: 'CreateChannel', avoidKeyboard: true },
  CreateChannelScreenContent,
);

/**
 * flexGrow stretches short content to the height of the scroll view, which gives the hero's `flex:
 * 1` spare room to fill.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: sizes.s4, paddingHorizontal: sizes.s4, paddingTop: sizes.s4 },
  // Gives way to the form when the keyboard is up.
  hero: { flex: 1, justifyContent: 'center', overflow: 'hidden' },
  group: { gap: sizes.s2 },
  line: { gap: sizes.s1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  balance: { minHeight: 48 },
});
