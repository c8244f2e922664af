/*
 * Lays out centred status screens with an optional badge, a header title, optional muted text and
 * an optional footer. FailureView fills that layout with the failed badge and a Continue button,
 * and TransactionLimitExceeded fills FailureView in turn, so a change to the base layout reaches
 * both. CheckedAppPicture does not use the layout; it draws an app's picture with a check mark
 * over one corner.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { OnchainBadge } from '@/components/zints/OnchainStatus';
import { useOnFocus } from '@/routing/useOnFocus';
import { transactionLimitHelpUrl } from '@/settings';
import { AppPicture } from './AppCard';
import { HelpLink, Page } from './Page';

type StatusViewProps = { badge?: ReactNode; title: string; footer?: ReactNode };

/** A screen that says how things stand; the children are the text under the title. */
export const StatusView = ({ badge, title, footer, children }: PropsWithChildren<StatusViewProps>) => (
  <Page footer={footer}>
    <View style={styles.status} aria-live="polite">
      {badge}
      <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
        {title}
      </Text2>
      {children && (
        <Text2 color="muted" align="center">
          {children}
        </Text2>
      )}
    </View>
  </Page>
);

/**
 * The plain View is what the check is positioned against, so it has to wrap the picture closely
 * for the mark to land on its corner.
 */
export const CheckedAppPicture = ({ pfpUrl }: { pfpUrl?: string }) => {
  const { colors } = useTheme();
  return (
    <View>
      <AppPicture pfpUrl={pfpUrl} />
      <View style={[styles.check, { backgroundColor: colors.toastSuccess }]}>
        <Octicons name="check" size={16} color={colors.textLight} />
      </View>
    </View>
  );
};

/**
 * The handler's result is `unknown`, so an async function fits as well as a plain one.
 */
type FailureViewProps = { title: string; onContinue: () => unknown };

export const FailureView = ({ title, onContinue, children }: PropsWithChildren<FailureViewProps>) => (
  <StatusView
    badge={<OnchainBadge state="failed" />}
    title={title}
    footer={<ButtonV2 title="Continue" variant="secondary" onPress={onContinue} />}
  >
    {children}
  </StatusView>
);

export const TransactionLimitExceeded = ({ onContinue }: { onContinue: () => unknown }) => {
  const { trackEvent } = useAnalytics();
  // The event is tied to focus and not to mounting, so returning to the screen can report another
  // view.
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewTransactionLimitExceeded));
  return (
    <FailureView title="Transaction limit exceeded" onContinue={onContinue}>
      {'No more onchain transactions allowed at this time\n\n'}
      <HelpLink url={transactionLimitHelpUrl}>Learn more</HelpLink>
    </FailureView>
  );
};

/**
 * The radius of 13 is half of 26, which makes the check's background a circle, and the offsets of
 * -8 push it past the top right corner.
 */
const styles = StyleSheet.create({
  status: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
  check: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
