/*
 * Lets the user send a fixed number of zints, with an optional note, to the user selected in
 * shared state. The selection opens the prompt, and its content then shows either the form or one
 * of two outcomes. A swipe in the form passes the note up to the content, which makes the request:
 * success switches to the outcome, while failure shows a toast and gives the form a fresh slider.
 * Closing goes through `useCloseZintsPrompt`.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useCanGiftZints, useGiftZints } from '@/api/zints/gifts';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { Avatar } from '@/components/images/Avatar';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useGiftZintsSelectedUser } from '@/state/GiftZintsSelectedUser';
import { useUnfocusInputs } from '@/state/UnfocusInputs';
import { giftZintsPromptKey } from '@/storage/promptKeys';
import { resolveUsername } from '@/utilities/userNames';
import { BottomSheetTextInputWithCounter } from './BottomSheetTextInputWithCounter';
import { BalanceLine } from './ZintsBalanceForPayment';
import { useCloseZintsPrompt, useTrackPromptShown, ZintsPromptBoundary } from './ZintsPromptBoundary';

/**
 * The eligibility check, the request and the slider's label share this number, so what the user
 * confirms is what is checked and sent.
 */
const amount = 100;
/**
 * These also serve as React keys in the chip row, so no two may be the same.
 */
const quickNotes = ['GM', 'Thank you! 🔥', 'Welcome to Vellomire!'];

/**
 * The pictures lie over the full-size `Pressable` that unfocuses the inputs. Their style ignores
 * touches, so a tap on them still reaches it and dismisses the keyboard.
 */
const Pictures = ({ recipient }: { recipient: UserRecord }) => {
  const { colors } = useTheme();
  const sender = useCurrentUser_UNSAFE();
  return (
    <View style={styles.pictures}>
      <Avatar pfpUrl={sender.pfp?.url} diameter={98} shouldFadeIn={false} />
      <View style={styles.line}>
        {[1, 2, 3].map(dot => (
          <View key={dot} style={[styles.dot, { backgroundColor: colors.textFaint }]} />
        ))}
        <Octicons name="arrow-right" size={20} color={colors.textFaint} />
      </View>
      <Avatar pfpUrl={recipient.pfp?.url} diameter={98} shouldFadeIn={false} />
    </View>
  );
};

/**
 * The polite live region lets Android's screen reader announce the result, since it replaces the
 * form without any move of focus.
 */
const Outcome = ({ title, text }: { title: string; text: string }) => {
  const close = useCloseZintsPrompt();
  return (
    <>
      <View style={styles.outcome} accessibilityLiveRegion="polite">
        <Text2 size="xl" weight="semibold" align="center" accessibilityRole="header">
          {title}
        </Text2>
        <Text2 color="muted" align="center">
          {text}
        </Text2>
      </View>
      <ButtonV2 title="Return to profile" onPress={close} />
    </>
  );
};

type GiftFormProps = {
  balance: number;
  isDisabled: boolean;
  /** Changes after each failure, which returns the thumb to its start. */
  attempt: number;
  /**
   * The memo arrives trimmed, and is an empty string when the note was left blank or held only
   * spaces.
   */
  onGift: (memo: string) => void;
};

/**
 * Only the slider is keyed by `attempt`. With `autoReset` off it would otherwise stay where the
 * swipe ended, while the note lives in this component and so survives a failed attempt.
 */
const GiftForm = ({ balance, isDisabled, attempt, onGift }: GiftFormProps) => {
  const { colors } = useTheme();
  const close = useCloseZintsPrompt();
  const navigate = useNavigate();
  // The suggestions are offered only while this is empty, so a chip that sets the whole note never
  // overwrites typed text. Clearing the note brings them back.
  const [note, setNote] = useState('');
  const openLedger = () => {
    close();
    navigate('Zints');
  };
  return (
    <View style={styles.form}>
      <BottomSheetTextInputWithCounter
        value={note}
        onChangeText={setNote}
        maxLength={100}
        placeholder="Add an optional note"
        accessibilityLabel="Note"
        autoCapitalize="sentences"
        clearButtonMode="never"
        quickSelectMemos={note ? [] : quickNotes}
        onQuickMemoSelect={({ memo }) => setNote(memo)}
      />
      <SwipeToConfirm
        key={attempt}
        title={
          <View style={styles.line}>
            <Text2 weight="semibold">Gift</Text2>
            <Zint size="md" />
            <Text2 weight="semibold">{`${amount} zints`}</Text2>
          </View>
        }
        iconOverride={<Zint size={28} fill={colors.textLight} />}
        autoReset={false}
        disabled={isDisabled}
        onConfirmed={() => onGift(note.trim())}
      />
      <BalanceLine balance={balance} action="view" onPress={openLedger} />
    </View>
  );
};

/**
 * `isGifted` is tested first, so the user's own success is not replaced by "Already gifted!" when
 * the refreshed data reports today's gift.
 */
const GiftZintsPromptContent = ({ recipient }: { recipient: UserRecord }) => {
  const { trackEvent } = useAnalytics();
  const { unfocusInputs } = useUnfocusInputs();
  const showFailure = useFailureToast();
  const giftZints = useGiftZints();
  // The result is destructured without a fallback, so `data` must be present from the first render
  // on.
  const { canGiftZints, alreadyGiftedToday, zintsBalance } = useCanGiftZints({
    targetZun: recipient.zun,
    amount,
  }).data;
  // This lasts as long as the component, which is keyed by the recipient's `zun`: choosing another
  // user starts again with the form.
  const [isGifted, setIsGifted] = useState(false);
  const [attempt, setAttempt] = useState(0);

  // `isBusy` has two uses: it disables the slider during a request, and it holds back the "Already
  // gifted!" outcome until that request has settled.
  const { run: gift, isBusy } = useAsyncAction(
    async (memo: string) => {
      // Sent before the request, so it counts confirmed swipes and not completed gifts; a failed
      // one is followed by `GiftZintsFailed`.
      trackEvent(AmpEvent.ClickGiftZintsInPrompt);
      await giftZints({ targetZun: recipient.zun, amount, memo });
      // Reached only if the request resolves; a rejection skips it and leaves the form in place.
      setIsGifted(true);
    },
    {
      onError: error => {
        showFailure(error);
        trackEvent(AmpEvent.GiftZintsFailed);
        setAttempt(previous => previous + 1);
      },
    },
  );

  return (
    <BottomSheetContentContainer>
      <Pressable accessible={false} tabIndex={-1} onPress={unfocusInputs} style={StyleSheet.absoluteFill} />
      <Pictures recipient={recipient} />
      {isGifted ? (
        <Outcome title="Gifted! 🎉" text={`${resolveUsername(recipient)} will get them immediately.`} />
      ) : // A refetch may report the gift before its own response has arrived.
      alreadyGiftedToday && !isBusy ? (
        <Outcome title="Already gifted!" text="Come back tomorrow to gift again." />
      ) : (
        <GiftForm
          balance={zintsBalance}
          isDisabled={isBusy || !canGiftZints}
          attempt={attempt}
          onGift={gift}
        />
      )}
    </BottomSheetContentContainer>
  );
};

/**
 * The shared selection decides whether the prompt is wanted and also supplies the recipient, so
 * clearing it removes the content as well.
 */
export const GiftZintsPrompt = () => {
  const { selectedUser } = useGiftZintsSelectedUser();
  useTrackPromptShown(giftZintsPromptKey, AmpEvent.ShowGiftZintsPrompt);

  return (
    <GlobalPrompt storageKey={giftZintsPromptKey} isWanted={!!selectedUser}>
      <ZintsPromptBoundary failureTitle="Gifting not available">
        {selectedUser && <GiftZintsPromptContent key={selectedUser.zun} recipient={selectedUser} />}
      </ZintsPromptBoundary>
    </GlobalPrompt>
  );
};

/**
 * With `box-none` the form itself takes no touches but its children do, so a tap in a gap between
 * them reaches the `Pressable` behind and dismisses the keyboard.
 */
const styles = StyleSheet.create({
  pictures: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s4,
    paddingBottom: sizes.s5,
    pointerEvents: 'none',
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  dot: { width: 4, height: 4, borderRadius: 2 },
  outcome: { gap: sizes.s1, paddingBottom: sizes.s8 },
  form: { gap: sizes.s1, pointerEvents: 'box-none' },
});
