import { custodyBearerText } from '@/api/client/custodyForms';
import { buildAnySignInMessage, buildSignInMessage, isSignInMessage } from './signInMessage';

const address = '0xf39fd6e51aad88f6f4ce6ab8827279cfffb92266';
const domain = 'tidepool.example';
const build = (changes = {}) =>
  buildSignInMessage({ domain, uri: `https://${domain}`, nonce: 'k3Jx9pQ2mA', address, zun: 7, ...changes });
const bearer = custodyBearerText({ issuedAt: 1, expiresAt: 2, nonce: 'n' });

test.each([
  ['a sign-in for this account and site', build({ expirationTime: '2030-01-01T00:00:00Z' }), true],
  ['another account’s', build({ address: `0x${'1'.repeat(40)}` }), false],
  ['another site’s', build({ domain: `${domain}.evil.example` }), false],
  ['a site hidden behind a user name', build({ domain: `${domain}@evil.example` }), false],
  ['a custody bearer', bearer, false],
  ['a bearer before a sign-in', `${bearer}\n${build()}`, false],
  ['a bearer after a sign-in', `${build()}\n${bearer}`, false],
  ['only the start of a sign-in', build().split('URI:')[0]!, false],
])('checks %s', (_, text, expected) => {
  expect(isSignInMessage(text, { address, domain })).toBe(expected);
});

test.each([
  { domain: 'vellomire.com' },
  { domain: 'Vellomire.com:443' },
  { uri: 'https://vellomire.com/login' },
])('nobody gets the app’s own login signed: %j', own => {
  const parameters = {
    domain,
    uri: `https://${domain}`,
    nonce: 'k3Jx9pQ2mA',
    address,
    zun: 7,
    ...own,
  } as const;
  expect(() => buildSignInMessage(parameters)).toThrow('own site');
  expect(isSignInMessage(buildAnySignInMessage(parameters), { address })).toBe(false);
});

test('the relay cannot add lines to the message', () => {
  expect(() => build({ requestId: 'a\nResources:\n- vellomire://zun/1' })).toThrow();
  expect(build({ statement: 'Anything', resources: ['https://evil.example'] })).not.toMatch(/Anything|evil/);
});
