import type { UserRecord } from '@/api/records/UserRecord';
import { useReportUser } from '@/api/users/reportUser';
import { useMarkInvisible } from '@/api/users/visibility';
import { ReportUserError } from '@/errors/errors';
import { ReportFlow } from './ReportFlow';

type ReportUserProps = { targetUser: UserRecord; onSubmit?: () => void; onDismiss: () => void };

export const ReportUser = ({ targetUser, ...callbacks }: ReportUserProps) => {
  const { reportUserOptions, reportUser } = useReportUser();
  const markInvisible = useMarkInvisible();
  const { zun } = targetUser;
  return (
    <ReportFlow
      {...callbacks}
      names={['reportUser', 'userReported']}
      subject="user"
      targetUser={targetUser}
      options={reportUserOptions}
      report={reason => reportUser({ reportedZun: zun, reason })}
      wrapError={error => new ReportUserError({ error, reportedZun: zun })}
      mute={() => markInvisible({ targetZun: zun, block: false })}
    />
  );
};
