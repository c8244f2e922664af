import { getLocales } from 'expo-localization';
import {
  type CountryCode,
  getCountries,
  getCountryCallingCode,
  isSupportedCountry,
  parsePhoneNumberFromString,
} from 'libphonenumber-js';

export { type CountryCode, isSupportedCountry };

export const supportedCountries = getCountries();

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
