import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

export type CryptographyLog = { message: string; timestamp: number };

const maxLogs = 100;

const createCryptographyLogs = () => {
  const logs: CryptographyLog[] = [];
  return {
    addCryptographyLog: (message: string) => {
      logs.unshift({ message, timestamp: Date.now() });
      logs.splice(maxLogs);
    },
    /** The live list, newest first. */
    getCryptographyLogs: () => logs,
  };
};

const useDebugCryptographyState = () => useState(createCryptographyLogs)[0];

/** The latest steps of pairing and sign-out, for the debug menu. Never log a secret here. */
export const [DebugCryptographyProvider, useDebugCryptography] = createStateContext(
  useDebugCryptographyState,
  {
    addCryptographyLog: () => {},
    getCryptographyLogs: (): CryptographyLog[] => [],
  },
);
