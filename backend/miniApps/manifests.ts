/*
 * Decides whether a manifest proves that an account stands behind a domain. judge goes from form
 * to meaning: it parses the text, decodes the association, recovers the signer, and compares that
 * with the header's key, the account and the host, stopping at the first mismatch. A pasted
 * manifest goes straight there, while for a domain manifestAt first makes the one that the app
 * hosts. A bad manifest is an ordinary answer with `verified: false`; a missing domain is an HTTP
 * error.
 */
import * as v from 'valibot';
import { type Hex, recoverMessageAddress } from 'viem';
import type { DomainManifestState } from '@/api/records/FrameDetails';
import { generateDomainManifest } from '@/miniapps/formats/generateDomainManifest';
import { domainManifestSchema, jsonVellomireSignatureHeaderSchema } from '@/miniapps/formats/schemas';
import { type Handlers, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { accountByAddress } from '../signIn/seededAccounts';
import { keyOf } from '../signIn/seededKeys';
import type { Address } from '../signIn/state';
import { seededZunOf } from '../users/people';
import { findMiniApp } from './apps';

/**
 * Buffer.from doesn't throw on garbled base64, so it is the JSON parsing after it that reports a
 * bad header or payload.
 */
const decode = (field: string) => Buffer.from(field, 'base64url').toString();

const json = v.pipe(v.string(), v.parseJson());
const encodedJson = v.pipe(v.string(), v.transform(decode), v.parseJson());

const associationSchema = v.object({
  header: v.pipe(encodedJson, jsonVellomireSignatureHeaderSchema),
  payload: v.pipe(encodedJson, v.object({ domain: v.string() })),
  signature: v.pipe(v.string(), v.transform(decode)),
});

/**
 * Only the first issue is told. An issue with the text as a whole has no path, and the filter then
 * leaves that part out of the message.
 */
const malformed = (what: string, [issue]: [v.BaseIssue<unknown>, ...unknown[]]): DomainManifestState => ({
  verified: false,
  message: [`Invalid ${what}`, v.getDotPath(issue), issue.message].filter(Boolean).join(': '),
});

/** `hostedAt` is the domain that served the manifest; a pasted one has none. */
const judge = async (state: State, manifest: string, hostedAt?: string): Promise<DomainManifestState> => {
  const parsed = v.safeParse(v.pipe(json, domainManifestSchema), manifest);
  if (!parsed.success) return malformed('manifest', parsed.issues);
  const encoded = parsed.output.accountAssociation;
  const association = v.safeParse(associationSchema, encoded);
  if (!association.success) return malformed('account association', association.issues);

  const { header, payload, signature } = association.output;
  const { zun, key } = header;
  const { domain } = payload;
  // Every verdict from here on includes the decoded parts, so a refusal can still show what the
  // manifest claims.
  const details = { manifest, decodedManifest: { accountAssociation: { zun, domain, key, signature } } };
  const refuse = (message: string) => ({ ...details, verified: false, message });

  // The signed text is the two encoded parts exactly as received, joined by a dot; encoding the
  // decoded JSON again could give other bytes and spoil a good signature. A malformed signature
  // makes the recovery reject, which becomes undefined here and so a refusal.
  const signer = await recoverMessageAddress({
    message: `${encoded.header}.${encoded.payload}`,
    signature: signature as Hex,
  }).then(
    address => address.toLowerCase() as Address,
    () => undefined,
  );
  // Recovery can yield an address for a signature over some other text too, so only this
  // comparison proves anything. Both sides are in lower case because addresses are often written
  // with mixed case.
  if (!signer || signer !== key.toLowerCase())
    return refuse('The signature was not made by the key in the header');
  // The header's zun is only a claim until here. A manifest signed with pilar's key that names
  // juniper's zun passes the check above and fails at this one.
  if (header.type !== 'custody' || accountByAddress(state, signer)?.person?.zun !== zun)
    return refuse(`The key is not the custody address of zun ${zun}`);
  if (hostedAt && hostedAt !== domain)
    return refuse(`The domain specified in the manifest is ${domain}, but it is hosted on ${hostedAt}`);
  return { ...details, verified: true };
};

/** A mini app with an author hosts a manifest, and serves the same one under "www.". */
const manifestAt = async (domain: string) => {
  const app = findMiniApp(domain.replace(/^www\./, ''));
  if (!app?.author) return undefined;
  const key = keyOf(app.author);
  const signed = await generateDomainManifest({
    domain: app.domain,
    zun: seededZunOf(app.author),
    custodyAddress: key.address,
    signMessage: message => key.signMessage({ message }),
  });
  const { name, homeUrl } = app;
  // Added outside the association, so the signature doesn't cover it.
  const frame = { version: '1', name, homeUrl, iconUrl: `https://${app.domain}/icon.png` };
  return JSON.stringify({ ...signed, frame }, null, 2);
};

const stateOfDomain = async (state: State, domain: string | undefined) => {
  if (!domain) throw new HttpError(400, 'missing_domain');
  const manifest = await manifestAt(domain);
  if (manifest) return judge(state, manifest, domain);
  return { verified: false, message: `No manifest found at https://${domain}/.well-known/vellomire.json` };
};

export const manifestHandlers: Handlers = {
  // A pasted manifest takes precedence when the input has both, and the domain is then not looked
  // at.
  getDomainManifestState: async ({ state, input: { manifest, domain } }) => ({
    result: { state: await (manifest ? judge(state, manifest) : stateOfDomain(state, domain)) },
  }),
  // Manifests are made afresh for each request and none is kept, so a refresh is the same as
  // asking by domain.
  refreshDomainManifestState: async ({ state, input }) => ({
    result: { state: await stateOfDomain(state, input.domain) },
  }),
};
