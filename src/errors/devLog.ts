import { isDev, isTest } from '@/settings';

const prints = isDev && !isTest;

export const logInDevOnly = (...values: unknown[]) => {
  // biome-ignore lint/suspicious/noConsole: the one place for development logs
  if (prints) console.log(...values);
};

export const logErrorInDevOnly = (...values: unknown[]) => {
  // biome-ignore lint/suspicious/noConsole: the one place for development logs
  if (prints) console.error(...values);
};
