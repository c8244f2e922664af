import { getLocales } from 'expo-localization';
import {
  type CountryCode,
  getCountries,
  getCountryCallingCode,
  isSupportedCountry,
  parsePhoneNumberFromString,
} from 'libphonenumber-js';
import { COUNTRIES } from '../SelectCountry/countries';

export { type CountryCode, isSupportedCountry };

const { compare } = new Intl.Collator('en');
const nameOf = (country: CountryCode) => COUNTRIES[country]?.name ?? country;

/** Sorted by name, which is what the picker shows. */
export const supportedCountries = getCountries().sort((a, b) => compare(nameOf(a), nameOf(b)));

export const getInitialCountry = (): CountryCode => {
  const regionCode = getLocales()[0]?.regionCode ?? '';
  return isSupportedCountry(regionCode) ? regionCode : 'US';
};

/** "US +1" */
export const describeCountry = (country: CountryCode) => `${country} +${getCountryCallingCode(country)}`;

/** The typed number in international format, if it is a possible number. */
export const readPhoneNumber = (text: string, country: CountryCode): string | undefined => {
  const phone = parsePhoneNumberFromString(text, country);
  return phone?.isValid() ? phone.number : undefined;
};

/** Formats an international number in its national format. */
export const formatNationally = (phone: string) =>
  parsePhoneNumberFromString(phone)?.formatNational() ?? phone;
