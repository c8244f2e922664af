import { type Ref, useEffectEvent, useLayoutEffect } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { useReportUser } from '@/api/users/reportUser';
import { useMarkInvisible } from '@/api/users/visibility';
import { BottomSheetModal, type BottomSheetModalMethods } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ReportUserError } from '@/errors/errors';
import { ReportConfirmation } from './ReportConfirmation';
import { ReportReasons } from './ReportReasons';

type Target = { targetUser: UserRecord };

const ReportUserBottomSheet = ({ targetUser, onSuccess }: Target & { onSuccess: () => void }) => {
  const { reportUserOptions, reportUser } = useReportUser();
  const reportedZun = targetUser.zun;
  return (
    <ReportReasons
      subject="user"
      options={reportUserOptions}
      report={reason => reportUser({ reportedZun, reason })}
      wrapError={error => new ReportUserError({ error, reportedZun })}
      onSuccess={onSuccess}
    />
  );
};

const UserReportedBottomSheet = ({ targetUser, onMute }: Target & { onMute: () => void }) => {
  const markInvisible = useMarkInvisible();
  return (
    <ReportConfirmation
      title="User reported"
      targetUser={targetUser}
      mute={() => markInvisible({ targetZun: targetUser.zun, block: false })}
      onMute={onMute}
    />
  );
};

type ReportUserProps = Target & {
  /** `present` starts the flow. */
  ref: Ref<BottomSheetModalMethods>;
  /** Runs when each of the two sheets closes, so it must not unmount the flow. */
  onDismiss?: () => void;
  /** Runs after a successful report, before the confirmation opens. */
  onSubmit?: () => void;
};

/** Mount it beside the sheet that opens it, not inside: a successful report closes that one. */
export const ReportUser = ({ targetUser, ref, onDismiss, onSubmit }: ReportUserProps) => {
  const confirmation = useBottomSheetModalRef();
  const closeSheets = useCloseSheets();
  const toast = useRootToast();

  const clearScreen = useEffectEvent(() => {
    toast.hideAll();
    closeSheets();
  });
  // A layout effect, so that a sheet that mounts together with this one opens afterwards.
  useLayoutEffect(() => clearScreen(), []);

  const confirm = () => {
    closeSheets();
    onSubmit?.();
    confirmation.current?.present();
  };
  const finish = () => {
    closeSheets();
    onDismiss?.();
  };

  return (
    <>
      <BottomSheetModal name="reportUser" ref={ref} onDismiss={onDismiss}>
        <ReportUserBottomSheet targetUser={targetUser} onSuccess={confirm} />
      </BottomSheetModal>
      <BottomSheetModal name="userReported" ref={confirmation} onDismiss={finish}>
        <UserReportedBottomSheet targetUser={targetUser} onMute={() => confirmation.current?.close()} />
      </BottomSheetModal>
    </>
  );
};
