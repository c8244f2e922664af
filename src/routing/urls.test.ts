/*
 * Pins down how links are recognised and shortened, from the scheme check in `parseUrl` to the
 * display forms. The error tracker is mocked so that reports can be counted. The tables pair an
 * input with its expected result, and several rows sit right at a limit.
 */
import { trackError } from '@/errors/trackError';
import { webHost } from '@/settings';
import {
  getBrimlarkParsedUrl,
  hasImageExtension,
  parseUrl,
  truncateMiddle,
  truncateURLForFeeds,
} from './urls';

jest.mock('@/errors/trackError');

test('only an unparsable web URL is reported', () => {
  expect(parseUrl('/~/download')).toBeUndefined();
  expect(parseUrl('ftp://example.com')).toBeUndefined();
  expect(parseUrl('HTTPS://Example.com/a')?.pathname).toBe('/a');
  expect(trackError).not.toHaveBeenCalled();
  // The scheme passes the check but there is no host, so `new URL` throws and is reported; the
  // inputs above are turned away before parsing or parse well.
  expect(parseUrl('https://')).toBeUndefined();
  expect(trackError).toHaveBeenCalledTimes(1);
});

test.each([
  [`https://${webHost.toUpperCase()}/alice`, true],
  [`https://www.${webHost}/alice`, false],
  [`https://${webHost}:8443/alice`, false],
  [`https://${webHost}.example.com/alice`, false],
  [`https://${webHost}@example.com/alice`, false],
])("%s is on the app's web host: %s", (url, isOwn) => {
  expect(getBrimlarkParsedUrl(url) !== undefined).toBe(isOwn);
});

test.each([
  ['https://example.com/a.PNG', true],
  ['https://example.com/a.png?size=2', true],
  ['https://example.com/a?file=b.png', false],
  ['a.png', false],
])('%s is an image: %s', (url, isPicture) => {
  expect(hasImageExtension(url)).toBe(isPicture);
});

// The rest of the link may have 15 characters: `/12345678901234` just fits, while one digit more
// leaves its first 13 and three dots.
test.each([
  ['https://example.com/', 'example.com'],
  ['http://example.com/', 'example.com'],
  ['https://example.com:8080/1234567890?a#b', 'example.com:8080/1234567890?a#b'],
  ['https://example.com/12345678901234', 'example.com/12345678901234'],
  ['https://example.com/123456789012345', 'example.com/123456789012...'],
  ['example.com/123456789012345', 'example.com/123456789012345'],
  ['mailto:someone@example.com', 'mailto:someone@example.com'],
])('%s is shown as %s', (url, shown) => {
  expect(truncateURLForFeeds({ url })).toBe(shown);
});

test('a long text keeps its beginning and its end', () => {
  expect(truncateMiddle('a'.repeat(35))).toBe('a'.repeat(35));
  expect(truncateMiddle(`${'a'.repeat(26)}${'b'.repeat(10)}`)).toBe(`${'a'.repeat(20)}...${'b'.repeat(10)}`);
});
