/*
 * Offers two tools for domain manifests on one page. The upper one takes a domain, then generates
 * a manifest for it or checks the one hosted there; the lower one takes pasted JSON and verifies
 * it. The requests and their results live in `useDomainTool`, while this component holds just the
 * field values. Each tool shows its latest result in its own card.
 */
import { useState } from 'react';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Checkbox } from '@/components/fields/Checkbox';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Link } from '@/components/text/Link';
import { OrderedListItem } from '@/components/text/OrderedListItem';
import { Text2 } from '@/components/text/Text2';
import { typeScale } from '@/components/theme/typeScale';
import { webHost } from '@/settings';
import { ToolField, ToolHeading, ToolLabel, ToolPage, verbatim } from '../DevTools/toolParts';
import { DomainManifestState } from './DomainManifestState';
import { useDomainTool } from './useDomainTool';

/**
 * Each text is also its list key, so no two may be equal.
 */
const instructions = [
  'Use the tool below to generate a domain manifest with a signed domain association to your account (+ an optional example frame config)',
  'Host it on the exact domain you entered at /.well-known/vellomire.json (fill out the frame config if you included it)',
  'Return here and to check that status of your verification',
];

/**
 * The route may bring a domain to start with; without one the field is empty, and the generate and
 * check buttons stay disabled until something is typed.
 */
const DomainAssociation = ({ route: { params } }: ScreenProps<'DevToolsDomains'>) => {
  // `checked` belongs to the domain field and `verified` to the pasted manifest. They are separate
  // so that using one tool leaves the other's result on screen.
  const { generate, check, checked, verify, verified } = useDomainTool();
  // Typed text is trimmed and lowercased before it gets here, since the domain parser takes
  // neither spaces nor capitals: " A.Example" becomes "a.example", which it accepts.
  const [domain, setDomain] = useState(params.domain ?? '');
  const [includesExample, setIncludesExample] = useState(true);
  const [manifest, setManifest] = useState('');
  // Shared by the main button and the result cards, so both use the domain and the checkbox as
  // they are at the moment of the press.
  const generateForDomain = () => generate(domain, includesExample);
  // Spread into both cards. The domain is the one in the field now, which may have been edited
  // since the result came in.
  const offer = { checkDomain: domain, doGenerateDomainManifest: generateForDomain };

  return (
    <ToolPage>
      <ToolHeading title="Domain Manifest" docsSection="domain-account-association" />
      <ToolLabel text="Instructions" />
      {instructions.map((text, index) => (
        <OrderedListItem key={text} index={index} text={text} textStyle={typeScale.sm} />
      ))}
      <ToolField
        {...verbatim}
        label={`Domain without protocol (${webHost})`}
        value={domain}
        onChangeText={typed => setDomain(typed.trim().toLowerCase())}
      />
      <Checkbox
        label="Include example frame definition"
        value={includesExample}
        onPress={() => setIncludesExample(!includesExample)}
      />
      {checked && <DomainManifestState {...offer} manifestState={checked} verifiedOnBackend />}
      <ButtonV2 title="Generate domain manifest" disabled={!domain} onPress={generateForDomain} />
      <ButtonV2
        title="Check domain status"
        variant="secondary"
        disabled={!domain}
        onPress={() => check(domain)}
      />
      <Divider marginVertical="slim" />
      <ToolHeading title="Verify Domain Manifest" />
      <ToolLabel text="Instructions" />
      <Text2 size="sm">
        Paste your domain manifest JSON into this tool to validate the format and verify the signed account
        association
      </Text2>
      <ToolField
        {...verbatim}
        label="Manifest (JSON)"
        action={<Link title="Clear" size="sm" onPress={() => setManifest('')} />}
        numberOfLines={5}
        inputStyle={[typeScale.sm, { height: 160 }]}
        placeholder="{}"
        value={manifest}
        onChangeText={setManifest}
      />
      {verified && <DomainManifestState {...offer} manifestState={verified} verifiedOnBackend={false} />}
      <ButtonV2 title="Verify domain manifest" disabled={!manifest} onPress={() => verify(manifest)} />
    </ToolPage>
  );
};

export const DevToolsDomainsScreen = buildScreen({ name: 'DevToolsDomains' }, DomainAssociation);
