/*
 * Checks which view each combination of local state and backend record gives. The last row has a
 * completed record and no key yet expects a denial, which pins down that denial is tested before
 * both.
 */
import { getRecoveryView } from './recoveryView';

/**
 * The key is present by default, so rows that need it missing say so.
 */
const nothing = { isProposed: false, isStarted: false, hasKey: true };
const proposed = { ...nothing, isProposed: true };
const record = { id: 'r' };

test.each([
  [nothing, { kind: 'unexpected', reason: 'No startData to begin recovery' }],
  [
    { ...nothing, isStarted: true, hasKey: false },
    { kind: 'steps', step: 1 },
  ],
  [proposed, { kind: 'loading' }],
  [
    { ...proposed, record, hasKey: false },
    { kind: 'unexpected', reason: 'Stored recovery found but no wallet' },
  ],
  [
    { ...proposed, record },
    { kind: 'steps', step: 2 },
  ],
  [
    { ...proposed, record: { ...record, completedAt: 1 } },
    { kind: 'steps', step: 3 },
  ],
  [
    { ...proposed, hasKey: false, record: { ...record, completedAt: 1, adminDeniedAt: 2 } },
    { kind: 'denied' },
  ],
])('%j shows %j', (known, view) => {
  expect(getRecoveryView(known)).toEqual(view);
});
