/*
 * Holds a host's sheets as an immutable list in a store, changed through one reducer. A sheet is
 * opened without content, receives its render function in a later change, is marked as closing,
 * and leaves the list only on removal.
 */
import type { ReactNode } from 'react';
import { createStore } from '@/utilities/store';

/** One presentation of a sheet. Presenting it again while it closes creates a new one. */
export type PresentedSheet = {
  id: number;
  isClosing: boolean;
  /** The owner's latest render function. */
  render?: (sheet: PresentedSheet) => ReactNode;
};

type SheetChange =
  | { type: 'open'; id: number }
  | { type: 'render'; id: number; render: (sheet: PresentedSheet) => ReactNode }
  | { type: 'close'; id: number }
  | { type: 'closeAll' }
  /** Its owner has unmounted. */
  | { type: 'abandon'; id: number }
  | { type: 'remove'; id: number };

/**
 * A sheet that is already closing keeps its identity, so closing twice is harmless.
 */
const leaving = (sheet: PresentedSheet): PresentedSheet =>
  sheet.isClosing ? sheet : { ...sheet, isClosing: true };

const changeSheets = (sheets: readonly PresentedSheet[], change: SheetChange): readonly PresentedSheet[] => {
  // A change without an id, such as `closeAll`, reaches every sheet. With sheets 1 and 2, closing
  // 2 passes 1 through untouched.
  const changeOne = (make: (sheet: PresentedSheet) => PresentedSheet) =>
    sheets.map(sheet => ('id' in change && sheet.id !== change.id ? sheet : make(sheet)));
  switch (change.type) {
    case 'open':
      return [...sheets, { id: change.id, isClosing: false }];
    case 'render':
      return changeOne(sheet => ({ ...sheet, render: change.render }));
    case 'close':
    case 'closeAll':
      return changeOne(leaving);
    case 'abandon':
      // A sheet abandoned before it got a render function has nothing to show while closing, so it
      // is dropped at once. Others wait for `remove`.
      return changeOne(leaving).filter(({ id, render }) => render || id !== change.id);
    case 'remove':
      return sheets.filter(({ id }) => id !== change.id);
  }
};

/**
 * Shared by all lists, so ids are unique across hosts.
 */
let lastId = 0;

/** The sheets of one host, the topmost last. */
export const createSheetList = ({ isInModalScreen = false } = {}) => {
  const sheets = createStore<readonly PresentedSheet[]>([]);
  const change = (next: SheetChange) => sheets.set(changeSheets(sheets.get(), next));

  return {
    isInModalScreen,
    getSheets: sheets.get,
    subscribe: sheets.subscribe,
    change,
    open: () => {
      lastId += 1;
      change({ type: 'open', id: lastId });
      return lastId;
    },
    /** Open or opening, and not closing. */
    isUp: (id: number | undefined) => sheets.get().some(sheet => sheet.id === id && !sheet.isClosing),
  };
};

export type SheetList = ReturnType<typeof createSheetList>;
