/*
 * Renders the outcome of a manifest check as a card: the status first, then an offer to generate a
 * new manifest if the domain doesn't match, then the manifest and its decoded values where
 * present. The same card serves a manifest read from its domain and one that was pasted;
 * `verifiedOnBackend` changes just the wording of a success, because a valid pasted manifest still
 * has to be hosted.
 */
import { StyleSheet, View } from 'react-native';
import type { DomainManifestState as ManifestState } from '@/api/records/FrameDetails';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ToolLabel } from '../DevTools/toolParts';

type DomainManifestStateProps = {
  manifestState: ManifestState;
  /** The backend read the manifest from its domain; otherwise it was pasted. */
  verifiedOnBackend: boolean;
  /**
   * The domain the offered manifest would be for, which is not the one decoded from the manifest.
   */
  checkDomain: string;
  doGenerateDomainManifest: () => unknown;
};

/**
 * Selectable, so that a manifest or message can be copied out of the card.
 */
const Code = ({ text }: { text: string }) => (
  <Text2 size="xs" selectable style={useTheme().atoms.fontMono}>
    {text}
  </Text2>
);

/**
 * A failure shows its message in red, and an empty message gets the fallback text as well. A
 * success can carry a message too, which then follows the status in monospace.
 */
export const DomainManifestState = ({
  manifestState: { verified, message, manifest, decodedManifest },
  verifiedOnBackend,
  checkDomain,
  doGenerateDomainManifest,
}: DomainManifestStateProps) => {
  const { colors, atoms } = useTheme();
  // Undefined when the state has no decoded manifest, which leaves out the decoded values and the
  // offer to generate.
  const decoded = decodedManifest?.accountAssociation;
  // The mismatch is recognised by the wording of the message, so this text has to stay in step
  // with what the backend sends. Otherwise the button doesn't appear.
  const isForOtherDomain =
    !!decoded?.domain && !!message?.includes('The domain specified in the manifest is');
  return (
    <View style={[styles.state, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}>
      <View role="status">
        <ToolLabel text="Status" />
        {verified ? (
          <Text2 color="success" weight="semibold">
            {verifiedOnBackend
              ? 'Verified'
              : `Valid for domain ${decoded?.domain ?? ''}, ensure you host it there`}
          </Text2>
        ) : (
          <Text2 color="danger">{message || 'Unknown error, let the team know'}</Text2>
        )}
        {verified && !!message && <Code text={`: ${message}`} />}
      </View>
      {isForOtherDomain && (
        <ButtonV2
          title={`Generate manifest for ${checkDomain}`}
          variant="tertiary"
          onPress={doGenerateDomainManifest}
        />
      )}
      {!!manifest && (
        <View>
          <ToolLabel text="Validated manifest" />
          <Code text={manifest} />
        </View>
      )}
      {decoded && (
        <View>
          <ToolLabel text="Decoded values:" />
          <Text2 size="sm">{`Zun: ${decoded.zun}`}</Text2>
          <Text2 size="sm">{`Domain: ${decoded.domain}`}</Text2>
          <Text2 size="sm">{`App key: ${decoded.key}`}</Text2>
          <Text2 size="sm">{`Signature: ${decoded.signature}`}</Text2>
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ state: { gap: sizes.s3, padding: sizes.s3 } });
