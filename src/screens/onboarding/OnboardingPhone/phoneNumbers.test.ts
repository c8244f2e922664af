/*
 * Checks number parsing and formatting, the list of countries to pick from and the resend delays,
 * calling the helpers directly without mocks.
 */
import { resendWait } from '../OnboardingVerifyPhone/useResendCode';
import { COUNTRIES, listCountries } from '../SelectCountry/countries';
import { describeCountry, formatNationally, readPhoneNumber, supportedCountries } from './phoneNumbers';

test('a typed number is accepted once it is possible in the chosen country', () => {
  expect(readPhoneNumber('(201) 555-0123', 'US')).toBe('+12015550123');
  expect(readPhoneNumber('030 901820', 'DE')).toBe('+4930901820');
  // A typed prefix wins over the chosen country.
  expect(readPhoneNumber('+49 30 901820', 'US')).toBe('+4930901820');
  expect(['', '030', 'call me'].map(text => readPhoneNumber(text, 'DE'))).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  expect([describeCountry('US'), formatNationally('+12015550123')]).toEqual(['US +1', '(201) 555-0123']);
});

test('every country that has phone numbers can be picked', () => {
  // listCountries drops codes it doesn't know, as ZZ shows below, so equal lengths mean that no
  // supported country is lost.
  expect(listCountries(supportedCountries)).toHaveLength(supportedCountries.length);
  expect(listCountries(['DE', 'ZZ', 'JP']).map(({ name }) => name)).toEqual(['Germany', 'Japan']);
  expect([Object.keys(COUNTRIES).length, COUNTRIES.DE?.emoji]).toEqual([258, '🇩🇪']);
});

test('the resend delay grows with each code', () => {
  // The increase doubles each time: 4000, 8000, then 16,000.
  expect([1, 2, 3, 4].map(resendWait)).toEqual([9000, 13_000, 21_000, 37_000]);
});
