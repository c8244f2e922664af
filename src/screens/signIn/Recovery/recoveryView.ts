import type { Recovery } from '@/api/records/Recovery';

type Known = {
  /** Whether a recovery has been proposed from this phone. */
  isProposed: boolean;
  /** Whether its link was opened, but nothing proposed yet. */
  isStarted: boolean;
  hasKey: boolean;
  /** The proposal's latest status from the backend. */
  record?: Recovery;
};

/** `step` counts the steps that are done. */
type RecoveryView =
  | { kind: 'denied' }
  | { kind: 'loading' }
  | { kind: 'steps'; step: 1 | 2 | 3 }
  | { kind: 'unexpected'; reason: string };

export const getRecoveryView = ({ isProposed, isStarted, hasKey, record }: Known): RecoveryView => {
  if (!isProposed)
    return isStarted
      ? { kind: 'steps', step: 1 }
      : { kind: 'unexpected', reason: 'No startData to begin recovery' };
  if (record?.adminDeniedAt) return { kind: 'denied' };
  if (!record) return { kind: 'loading' };
  if (!hasKey) return { kind: 'unexpected', reason: 'Stored recovery found but no wallet' };
  return { kind: 'steps', step: record.completedAt ? 3 : 2 };
};
