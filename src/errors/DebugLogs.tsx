/*
 * Keeps recent debug lines in a closure that each provider creates once, outside React state, so
 * readers take a snapshot by calling getLogs.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type DebugLog = { timestamp: number; text: string };

const maxLogs = 150;

const createDebugLogs = () => {
  let logs: DebugLog[] = [];
  return {
    /** Oldest first. */
    getLogs: () => [...logs],
    addLog: (text: string) => {
      // The cut comes after the append: with 150 lines stored, one more drops the oldest.
      logs = [...logs, { timestamp: Date.now(), text }].slice(-maxLogs);
    },
    clearLogs: () => {
      logs = [];
    },
  };
};

const useDebugLogsState = () => useState(createDebugLogs)[0];

/** Log lines kept for the debug menu; adding one causes no re-render. */
export const [DebugLogsProvider, useDebugLogs] = createStateContext(useDebugLogsState, {
  getLogs: (): DebugLog[] => [],
  addLog: () => {},
  clearLogs: () => {},
});
