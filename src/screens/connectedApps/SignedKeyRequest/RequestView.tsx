import { StyleSheet } from 'react-native';
import type { SignedKeyRequestRecord } from '@/api/records/ConnectedApps';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Well } from '@/components/layout/Well';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { signersLearnMoreUrl } from '@/settings';
import { resolveUsername } from '@/utilities/userNames';
import { ConnectAppAppDetails } from '../common/AppCard';
import { HelpLink, IconRow, Page } from '../common/Page';
import { PaymentControl } from '../common/PaymentControl';
import type { KeyPayment } from '../common/useKeyPayment';

const UnknownApp = () => (
  <Well style={styles.unknownApp}>
    <Octicons name="key" size={32} />
    <Text2 size="xl" weight="semibold">
      Vellomire Connect
    </Text2>
    <Text2 color="muted" align="center">
      An app wants a key to post on your behalf. You can revoke this key at any time.{' '}
      <HelpLink url={signersLearnMoreUrl}>Learn more</HelpLink>
    </Text2>
  </Well>
);

export const RequestView = ({
  request,
  payment,
}: {
  request: SignedKeyRequestRecord;
  payment: KeyPayment;
}) => {
  const { signerUser: app, signerUserMetadata: metadata, isSponsored } = request;
  const appName = app ? resolveUsername(app) : 'An app';
  const keyCount = app && metadata?.viewerContext?.existingKeysCountForViewer;
  return (
    <Page
      footer={
        <>
          <Text2 size="sm" color="muted" align="center">
            Connecting is an onchain transaction. <HelpLink url={signersLearnMoreUrl}>Learn more.</HelpLink>
          </Text2>
          <PaymentControl payment={payment} verb="connect" />
          {isSponsored && app && (
            <Text2 size="sm" color="muted" align="center">
              Onchain fees sponsored by {appName}
            </Text2>
          )}
        </>
      }
    >
      {app && metadata ? <ConnectAppAppDetails app={app} appMetadata={metadata} /> : <UnknownApp />}
      <Text2 color="muted">
        <Text2 weight="semibold">{appName}</Text2> wants a key which can be used to:
      </Text2>
      <IconRow icon="comment" text="Add quibs, likes and follows." />
      <IconRow icon="pencil" text="Update your profile" />
      {!!keyCount && (
        <Text2 size="sm" color="muted">
          {appName} already has {keyCount} {keyCount === 1 ? 'key' : 'keys'} to your account
        </Text2>
      )}
    </Page>
  );
};

const styles = StyleSheet.create({ unknownApp: { alignItems: 'center', gap: sizes.s2 } });
