import dayjs from 'dayjs';
import calendar from 'dayjs/plugin/calendar';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import updateLocale from 'dayjs/plugin/updateLocale';

/** Short relative times, since they appear beside every name, and named days for nearby dates. */
export const initTimeFormatLocale = () => {
  for (const plugin of [calendar, localizedFormat, relativeTime, updateLocale]) dayjs.extend(plugin);
  dayjs.updateLocale('en', {
    calendar: {
      lastDay: '[Yesterday]',
      sameDay: '[Today]',
      nextDay: '[Tomorrow]',
      lastWeek: '[Last] dddd',
      nextWeek: '[Next] dddd',
      sameElse: 'L',
    },
    relativeTime: {
      future: 'in %s',
      past: '%s',
      s: (_: number, withoutSuffix: boolean) => (withoutSuffix ? 'now' : 'just now'),
      m: '1m',
      mm: '%dm',
      h: '1h',
      hh: '%dh',
      d: '1d',
      dd: '%dd',
      M: '1mth',
      MM: '%dmth',
      y: '1y',
      yy: '%dy',
    },
  });
};
