/*
 * Shows the form for paying a user in USDC: the amount, a line for messages, the two parties with
 * the fee, and the button. The typed text and the running transfer belong to `payment`, which the
 * caller passes in. From the text and the payer's balance, `payForm` derives the units, the
 * button's title, any shortfall and whether the amount can be paid. The button hands the
 * recipient, the units and the limits of the displayed fee to `payment.pay`, and the field and the
 * "From" row are locked while that is busy.
 */
import { type PropsWithChildren, useRef } from 'react';
import { Pressable, StyleSheet, type TextInputInstance, View } from 'react-native';
import type { Address } from 'viem';
import type { UserRecord } from '@/api/records/UserRecord';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Press } from '@/components/buttons/Press';
import { BottomSheetTextInput } from '@/components/fields/BottomSheetTextInput';
import { ChevronRightIcon } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { typeScale } from '@/components/theme/typeScale';
import { logErrorInDevOnly } from '@/errors/devLog';
import { formatEthAddress } from '@/utilities/text';
import { resolveUsername } from '@/utilities/userNames';
import type { FeeView } from '@/wallet/fees/feeView';
import { payForm } from '@/wallet/pay/payForm';
import { paidToken, useUsdcBalance } from '@/wallet/pay/usdc';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';
import { FeeWarning } from '../FeeWarning';
import { feeText } from '../review/texts';
import { WalletWarning } from '../WalletWarning';
import type { Payment } from './usePayment';
import { usePaymentFee } from './usePaymentFee';
import { useRepeatedPayment } from './useRepeatedPayment';

/**
 * `user` is who the form names, `recipient` is where the money goes. Nothing here compares the
 * two, so the caller must pass a matching pair.
 */
export type PayWithUSDCProps = { user: UserRecord; payer: Address; recipient: string; payment: Payment };

/**
 * `as const` keeps the literal names, which serve both as `Text2` sizes and as keys of
 * `typeScale`.
 */
const usualSizes = { currency: '4xl', amount: '5xl' } as const;
const sizesOfLongAmounts = { currency: '2xl', amount: '3xl' } as const;

/**
 * The size depends on the number of characters, not on the value. "9999.99" has seven and stays
 * large; "10000.00" has eight and gets the smaller pair. The copy and the input must use the same
 * size, or the width taken from the copy wouldn't fit the input's text.
 */
const AmountField = ({ payment: { text, type, isBusy } }: { payment: Payment }) => {
  const input = useRef<TextInputInstance>(null);
  const { colors } = useTheme();
  // A field that is too narrow for its text hides the first digits.
  const { currency, amount } = text.length > '9999.99'.length ? sizesOfLongAmounts : usualSizes;
  // The input is as narrow as its text, so a press anywhere in the surrounding area focuses it.
  // The wrapper is kept out of the accessibility tree and the tab order because the input is
  // reachable by itself.
  return (
    <Pressable accessible={false} tabIndex={-1} style={styles.amount} onPress={() => input.current?.focus()}>
      <Text2 size={currency} weight="semibold" style={styles.currency}>
        $
      </Text2>
      <View style={styles.field}>
        {/* An input doesn't grow with its text on every platform, so an invisible copy sets the width. */}
        <Text2 aria-hidden size={amount} weight="semibold" numberOfLines={1} style={styles.copy}>
          {text || '0'}
        </Text2>
        <BottomSheetTextInput
          ref={input}
          variant="bare"
          accessibilityLabel="Amount in dollars"
          placeholder="0"
          inputMode="decimal"
          autoCorrect={false}
          spellCheck={false}
          editable={!isBusy}
          value={text}
          onChangeText={type}
          containerStyle={StyleSheet.absoluteFill}
          inputStyle={[typeScale[amount], styles.input, { color: colors.textDefault }]}
        />
      </View>
    </Pressable>
  );
};

/**
 * Shows one thing at a time: an error goes before a shortfall, and either one hides the warnings
 * passed as children. With "Send failed." and a shortfall both present, only "Send failed."
 * appears. The red pill marks errors; a shortfall is plain red text.
 */
const MessageLine = ({
  error,
  shortfall,
  children,
}: PropsWithChildren<{ error?: string; shortfall?: string }>) => {
  const { colors } = useTheme();
  const text = error ?? shortfall;
  return (
    <View style={styles.message}>
      {!text && <View style={styles.warning}>{children}</View>}
      {!!text && (
        <View role="alert" style={!!error && [styles.pill, { backgroundColor: colors.bgLightRed }]}>
          <Text2 size="sm" color="danger" align="center">
            {text}
          </Text2>
        </View>
      )}
    </View>
  );
};

/**
 * A transfer that would fail gets its text even without an estimate. Otherwise the placeholder
 * would suggest that a fee is still to come.
 */
const Fee = ({ fee }: { fee: FeeView }) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.party, atoms.borderT]}>
      <Text2 color="muted" style={styles.label}>
        Fees
      </Text2>
      {fee.estimatedFeeEth || fee.wouldFail ? (
        <Text2 weight="semibold">{feeText(fee, undefined, paidToken.chainId)}</Text2>
      ) : (
        <TextPlaceholder width={50} />
      )}
    </View>
  );
};

export const PayWithUSDC = ({ user, payer, recipient, payment }: PayWithUSDCProps) => {
  const { colors, atoms } = useTheme();
  const { connect } = usePreferredWallet();
  const balance = useUsdcBalance(payer);
  // `units` are the token's smallest: USDC has six decimals, so $5 is 5_000_000n.
  const { units, title, canPay, shortfall } = payForm(payment.text, balance);
  // Looked up by payer and recipient alone, so typing another amount doesn't change what is asked
  // for.
  const fee = usePaymentFee(payer, recipient);
  // Takes the same `units` that the button pays, so the warning is about the amount now in the
  // field.
  const repeatText = useRepeatedPayment(user, payer, recipient, units);
  // Without a fee view, the amount alone decides. With one, the button waits for its limits,
  // because `usePayment` skips its check of the limits when it is given none.
  const isPayable = canPay && (!fee || (!!fee.limits && !fee.insufficientFunds));
  // Taps persist so that a press on a row works while the keyboard is open, instead of merely
  // closing it. The button stands outside the scroll view and so stays in place when the form
  // scrolls.
  return (
    <>
      <PromptScrollView
        keyboardShouldPersistTaps="always"
        style={styles.scroller}
        contentContainerStyle={styles.form}
      >
        <AmountField payment={payment} />
        <MessageLine error={payment.error} shortfall={shortfall}>
          {canPay && !payment.isBusy && (
            <>
              {fee && <FeeWarning fee={fee} action="pay" />}
              {!!repeatText && <WalletWarning text={repeatText} />}
            </>
          )}
        </MessageLine>
        <View style={[styles.parties, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}>
          <View style={[styles.party, atoms.borderB]}>
            <Text2 color="muted" style={styles.label}>
              To
            </Text2>
            <Avatar pfpUrl={user.pfp?.url} diameter={20} shouldFadeIn={false} />
            <Text2 weight="semibold" numberOfLines={1} style={styles.name}>
              {resolveUsername(user)}
            </Text2>
          </View>
          <Press
            disabled={payment.isBusy}
            onPress={() => connect().catch(logErrorInDevOnly)}
            style={styles.party}
          >
            <Text2 color="muted" style={styles.label}>
              From
            </Text2>
            <Text2 weight="semibold">{formatEthAddress(payer)}</Text2>
            <ChevronRightIcon color={colors.textMuted} />
          </Press>
          {fee && <Fee fee={fee} />}
        </View>
      </PromptScrollView>
      <GuardedButton
        title={title}
        textSize="lg"
        disabled={!isPayable}
        loading={payment.isBusy}
        onPress={() => payment.pay(recipient, units, fee?.limits)}
      />
    </>
  );
};

/**
 * The copy's line height equals the input's height, 54, and both are semibold, so that the two
 * match. The message line keeps a height of 30 even when empty, so a one-line message doesn't
 * shift the parties below it.
 */
const styles = StyleSheet.create({
  scroller: { marginBottom: sizes.s2 },
  form: { flexGrow: 1 },
  amount: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 2 },
  currency: { lineHeight: 40 },
  field: { flexShrink: 1 },
  copy: { opacity: 0, lineHeight: 54, paddingRight: sizes.s2 },
  input: { height: 54, paddingHorizontal: 0, fontWeight: '600' },
  message: { minHeight: 30, alignItems: 'center', justifyContent: 'center' },
  warning: { alignSelf: 'stretch', gap: sizes.s2 },
  pill: { paddingHorizontal: sizes.s3, paddingVertical: sizes.s1, borderRadius: 15 },
  parties: { marginVertical: sizes.s2, paddingHorizontal: sizes.s3 },
  party: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, height: 48 },
  label: { flexGrow: 1 },
  name: { flexShrink: 1 },
});
