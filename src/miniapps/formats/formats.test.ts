/*
 * Checks the shared formats at their limits, then the manifest generator and the two text helpers.
 * The generator's output is parsed with the same schema that describes a served manifest, so the
 * two cannot drift apart unnoticed.
 */
import * as v from 'valibot';
import { base64UrlEncode } from '@/utilities/base64Url';
import { parseTokenId } from './domains';
import { generateDomainManifest } from './generateDomainManifest';
import { domainManifestSchema, hexColorSchema, secureUrlSchema, serverEventSchema } from './schemas';

/**
 * Pads to a total length, so 512 means the whole URL and not the part after the slash.
 */
const longUrl = (length: number) => 'https://a.test/'.padEnd(length, 'x');

test.each<[v.GenericSchema, unknown, boolean]>([
  [secureUrlSchema, longUrl(512), true],
  [secureUrlSchema, longUrl(513), false],
  [secureUrlSchema, 'HTTPS://a.test', false],
  [secureUrlSchema, 'https://', false],
  [hexColorSchema, '#eCf', true],
  [hexColorSchema, '#ecf0', false],
  [serverEventSchema, { event: 'frame_added' }, true],
  [serverEventSchema, { event: 'notifications_enabled' }, false],
])('a schema accepts only its format (case %#)', (schema, value, isValid) => {
  expect(v.is(schema, value)).toBe(isValid);
});

test('a generated manifest is valid, and signs its header and payload', async () => {
  const request = {
    domain: 'a.test',
    zun: 7,
    custodyAddress: '0xab',
    // Returns its input, so that the signed text can be read back from the signature.
    signMessage: async (text: string) => `signed ${text}`,
  };
  const manifest = await generateDomainManifest({ ...request, includeFrameConfig: true });
  const { header, payload } = manifest.accountAssociation;
  // Parsing drops undeclared keys, so equality also shows that the generator adds none.
  expect(v.parse(domainManifestSchema, manifest)).toEqual(manifest);
  expect(
    Object.values(manifest.accountAssociation).map(field => Buffer.from(field, 'base64url').toString()),
  ).toEqual([
    '{"zun":7,"type":"custody","key":"0xab"}',
    '{"domain":"a.test"}',
    `signed ${header}.${payload}`,
  ]);
  // Spreading an undefined includeFrameConfig adds no frame key at all.
  expect(Object.keys(await generateDomainManifest(request))).toEqual(['accountAssociation']);
});

test('texts are encoded and parsed', () => {
  // The second and third texts produce "-" and "_", where plain base64 has "+" and "/"; the first
  // and last would end in "=" padding.
  expect(['ab', '~~~', ' ~?', 'é'].map(base64UrlEncode)).toEqual(['YWI', 'fn5-', 'IH4_', 'w6k']);
  const address = `0x${'aB'.repeat(20)}`;
  expect(parseTokenId(`eip155:8453/erc20:${address}`)).toEqual({ chainId: 8453, ca: address.toLowerCase() });
  expect(parseTokenId(`eip155:8453/erc721:${address}`)).toBeUndefined();
});
