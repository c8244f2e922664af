import type { FrameDetails } from '@/api/records/FrameDetails';
import type { UserRecord } from '@/api/records/UserRecord';
import { appAccountZun } from '@/settings';
import type { MiniAppContext, MiniAppLocationContext } from '../formats/host';

type Sources = {
  user: UserRecord;
  location: MiniAppLocationContext;
  frame?: FrameDetails;
  bottomInset: number;
};

export const miniAppContext = ({ user, location, frame, bottomInset }: Sources): MiniAppContext => {
  const { favorited, notificationsEnabled, notificationDetails } = frame?.viewerContext ?? {};
  const place = user.profile?.location;
  return {
    user: {
      zun: user.zun,
      username: user.username,
      displayName: user.displayName,
      pfpUrl: user.pfp?.url,
      location: place?.placeId || place?.description ? place : undefined,
    },
    location: location.type === 'dev_preview' ? undefined : location,
    client: {
      clientZun: appAccountZun,
      added: !!favorited,
      safeAreaInsets: { top: 0, left: 0, right: 0, bottom: bottomInset },
      notificationDetails: notificationsEnabled ? notificationDetails : undefined,
    },
  };
};
