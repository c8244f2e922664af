/*
 * Checks `isSystemOnlyLink` against two tables: addresses it must catch despite their spelling,
 * host or wrapping, and similar ones it must let through.
 */
import { isSystemOnlyLink } from './systemOnlyLinks';

const site = 'https://vellomire.com';
const pairing = `${site}/login-mobile?channel-id=c&key=k`;

// The first path decodes to `//~//siwv`, which matches because the pattern allows repeated slashes
// after `~`. The doubly wrapped link takes two rounds of recursion, each decoding one layer of the
// query.
test.each([
  ['another spelling', `${site}//~//%73iwv?channelToken=t`],
  ['a host with a dot at its end', 'https://vellomire.com./login-web'],
  ['a host that redirects', 'http://www.vellomire.com/login-web'],
  ['another browser’s scheme', 'x-safari-https://vellomire.com/login-web'],
  ['a hidden line break', ' vello\nmire://login-web'],
  ['a link wrapped by one of the app’s', `${site}/links?to=${encodeURIComponent(pairing)}`],
  ['a path to go on to', `${site}/login?next=/~/siwv`],
  [
    'a link wrapped twice',
    `https://search.example?q=${encodeURIComponent(`${site}/?url=${encodeURIComponent(pairing)}`)}`,
  ],
])('only the system may open %s: %j', (_, address) => {
  expect(isSystemOnlyLink(address)).toBe(true);
});

// `/login-webber` passes because a name must end at a slash or at the path's end, and a `next`
// path on a foreign site is joined to that site's origin.
test.each([
  `${site}/mint`,
  `${site}/siwv/0x12345678`,
  `${site}/login-webber`,
  `${site}/~/channel/mint`,
  `${site}/~/compose?text=login-mobile`,
  `${site}/%zz`,
  'vellomire://profiles/7',
  'https://vellomire.com.tidepool.example/login-mobile',
  'https://tidepool.example/login-mobile?next=/signed-key-request',
  'tidepool://connected',
  'mailto:ana@vellomire.com',
  'login-mobile',
])('%s may be opened from anywhere', address => {
  expect(isSystemOnlyLink(address)).toBe(false);
});
