import { useEffect, useState } from 'react';
import { inTurnFor } from '@/platform/inTurnFor';
import { useWasEverTrue } from '@/utilities/hooks';

/** What was confirmed. Equal parts make it the same. */
type Parts = readonly unknown[];

const turnOf = (parts: Parts) => parts.join(' ').toLowerCase();

/**
 * Holds a turn until the execution has ended, which closing the app or the tab does too. The list of pending transactions
 * can't tell: it has nothing before the first signature, nor between an approval and what follows it.
 */
export const holdTurn = (parts: Parts, execution: Promise<unknown>) => {
  void inTurnFor(turnOf(parts), () => execution);
};

/** Tells of an equal one that is being carried out, perhaps in another tab. */
export const useUnderWayText = (kind: 'payment' | 'swap', parts: Parts) => {
  const turn = turnOf(parts);
  const [free, setFree] = useState<string>();
  const [asked, setAsked] = useState<string>();
  useEffect(() => {
    let isCurrent = true;
    const tell = (set: (name: string) => void) => async () => {
      if (isCurrent) set(turn);
    };
    void inTurnFor(turn, tell(setFree));
    // A busy browser may take seconds to give a turn, but gives them in order: if this one comes first, the other is taken.
    void inTurnFor(`after ${turn}`, tell(setAsked));
    return () => {
      isCurrent = false;
    };
  }, [turn]);
  return asked === turn && free !== turn
    ? `The same ${kind} is still under way. This would be a second one.`
    : undefined;
};

/** For one page or sheet that shows the same payment all the time: the other one may end while this one is read. */
export const useWasUnderWay = (parts: Parts) => useWasEverTrue(!!useUnderWayText('payment', parts));
