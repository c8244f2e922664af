import { type ReactNode, useState } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useIsMounted, useOnMount } from '@/utilities/hooks';
import { ReportConfirmation } from './ReportConfirmation';
import { ReportReasons, type ReportReasonsProps } from './ReportReasons';

type ReportFlowProps<Reason> = Omit<ReportReasonsProps<Reason>, 'onSuccess'> & {
  /** The names of the two sheets in monitoring. */
  names: [reasons: string, confirmation: string];
  targetUser: UserRecord;
  mute: () => Promise<unknown>;
  /** Shown in the confirmation. */
  children?: ReactNode;
  /** Runs after a successful report, before the confirmation opens. */
  onSubmit?: () => void;
  /** Runs once, at the end of the flow. */
  onDismiss: () => void;
};

/** Asks for a reason, then confirms the report. Starts when it is mounted, in place of any open sheet. */
export const ReportFlow = <Reason extends string>({
  names,
  targetUser,
  mute,
  children,
  onSubmit,
  onDismiss,
  ...reasons
}: ReportFlowProps<Reason>) => {
  const [isReported, setIsReported] = useState(false);
  const closeSheets = useCloseSheets();
  const toast = useRootToast();
  const isMounted = useIsMounted();
  useOnMount(() => toast.hideAll());

  const confirm = () => {
    // Somebody has closed the sheet while the report was on its way.
    if (!isMounted()) return;
    closeSheets();
    onSubmit?.();
    setIsReported(true);
  };
  return (
    <>
      <AutoDisplayingBottomSheetModal name={names[0]} onDismiss={isReported ? undefined : onDismiss}>
        <ReportReasons {...reasons} onSuccess={confirm} />
      </AutoDisplayingBottomSheetModal>
      {isReported && (
        <AutoDisplayingBottomSheetModal name={names[1]} keepsOtherSheets onDismiss={onDismiss}>
          <ReportConfirmation subject={reasons.subject} targetUser={targetUser} mute={mute}>
            {children}
          </ReportConfirmation>
        </AutoDisplayingBottomSheetModal>
      )}
    </>
  );
};
