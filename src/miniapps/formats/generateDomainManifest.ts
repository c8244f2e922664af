import { base64UrlEncode } from '@/utilities/base64Url';
import type { DomainManifest } from './schemas';

type ManifestRequest = {
  /** A host name; the caller validates it. */
  domain: string;
  zun: number;
  custodyAddress: string;
  signMessage: (message: string) => Promise<string>;
  /** Adds an example configuration for the developer to edit. */
  includeFrameConfig?: boolean;
};

const exampleConfig = (origin: string): DomainManifest['frame'] => ({
  version: '1',
  name: 'Example Frame',
  iconUrl: `${origin}/icon.png`,
  homeUrl: origin,
  imageUrl: `${origin}/image.png`,
  buttonTitle: 'Check this out',
  splashImageUrl: `${origin}/splash.png`,
  splashBackgroundColor: '#eeccff',
  webhookUrl: `${origin}/api/webhook`,
});

/** A manifest that ties a domain to an account. */
export const generateDomainManifest = async ({
  domain,
  zun,
  custodyAddress,
  signMessage,
  includeFrameConfig,
}: ManifestRequest): Promise<DomainManifest> => {
  const header = base64UrlEncode(JSON.stringify({ zun, type: 'custody', key: custodyAddress }));
  const payload = base64UrlEncode(JSON.stringify({ domain }));
  // The signature's hex text is encoded, not the bytes it stands for.
  const signature = base64UrlEncode(await signMessage(`${header}.${payload}`));
  return {
    accountAssociation: { header, payload, signature },
    ...(includeFrameConfig && { frame: exampleConfig(`https://${domain}`) }),
  };
};
