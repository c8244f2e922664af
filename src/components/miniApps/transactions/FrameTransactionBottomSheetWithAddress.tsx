/*
 * Resolves a request for an account and passes the result to the transaction sheet. Each result is
 * kept with the address and attempt it was made for, and it is stale as soon as one of them
 * differs from the current value. Progress is shown only until the first result; later the old one
 * stays until its successor arrives.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import type { ResolvedTransaction } from '@/api/records/FrameTransaction';
import type { TransactionRun } from '@/miniapps/olderFrames/transactionRun';
import { FrameTransactionBottomSheet, Resolving } from './FrameTransactionBottomSheet';

type Props = { run: TransactionRun; fromAddress: string; onClose: () => void };

type Resolution = { address: string; attempt: number; resolved: ResolvedTransaction };

/** Resolves the request for the account, and again when the account changes or the user asks. */
export const FrameTransactionBottomSheetWithAddress = ({ run, fromAddress, onClose }: Props) => {
  const { trackEvent } = useAnalytics();
  // "Try again" raises this from 0 to 1. The last result still carries 0, so it is stale until the
  // new one is stored.
  const [attempt, setAttempt] = useState(0);
  const [last, setLast] = useState<Resolution>();

  // As an effect event it can use the latest `onClose` without being a dependency, so a new
  // callback doesn't resolve the request again.
  const fail = useEffectEvent((error: unknown) => {
    const body = getFirstApiErrorBody(error);
    trackEvent(
      SharedAmpEvent.FrameTxError,
      body?.reason === 'frame_application_error'
        ? { errorType: 'app', message: body.message }
        : { errorType: 'server' },
    );
    onClose();
  });

  useEffect(() => {
    // Answers can arrive out of order. The cleanup makes a late result or error for the previous
    // account count for nothing.
    let isCurrent = true;
    run.resolve(fromAddress).then(
      resolved => isCurrent && setLast({ address: fromAddress, attempt, resolved }),
      error => isCurrent && fail(error),
    );
    return () => {
      isCurrent = false;
    };
  }, [run, fromAddress, attempt]);

  if (!last) return <Resolving run={run} />;
  return (
    <FrameTransactionBottomSheet
      run={run}
      resolvedTransaction={last.resolved}
      address={fromAddress}
      isStale={last.address !== fromAddress || last.attempt !== attempt}
      resimulate={() => setAttempt(attempt + 1)}
      onClose={onClose}
    />
  );
};
