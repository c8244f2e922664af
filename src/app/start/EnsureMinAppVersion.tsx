/*
 * Holds the app back until the running version has been compared with the minimum in the client
 * config. VersionCheck suspends until the config is there, then reports a verdict, and
 * EnsureMinAppVersion keeps it in state and picks a notice or the children. A required update has
 * no way past it, while an available one can be skipped.
 */
import { type PropsWithChildren, Suspense, useState } from 'react';
import { Platform } from 'react-native';
import { useVersion } from '@/account/Version';
import { checkVersion, type VersionVerdict } from '@/account/versionGate';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useClientConfig, useFetchClientConfig } from '@/api/app/clientConfig';
import type { ClientConfig } from '@/api/records/ClientConfig';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { openBrimlarkAppDownload } from '@/routing/urls';
import { useOnMount } from '@/utilities/hooks';
import { StartNotice } from './StartNotice';

/**
 * Has no skip action, and opening the download leaves the verdict as it is, so the notice is still
 * there when the user comes back.
 */
const UpdateRequired = () => {
  const { trackEvent } = useAnalytics();
  return (
    <StartNotice
      icon="download"
      title="Update required"
      text="This version of Brimlark is no longer supported. Please update to continue."
      onShown={() => trackEvent(MobileAmpEvent.MinVersionRequiredShown)}
    >
      <ButtonV2 title="Update" width="full" onPress={openBrimlarkAppDownload} />
    </StartNotice>
  );
};

const UpdateAvailable = ({ onSkip }: { onSkip: () => void }) => {
  const { trackEvent } = useAnalytics();
  // Doesn't call onSkip, so somebody who returns without having updated finds the same notice.
  const update = () => {
    trackEvent(MobileAmpEvent.ClickedMinVersionAvailableUpdate);
    openBrimlarkAppDownload();
  };
  const skip = () => {
    trackEvent(MobileAmpEvent.SkippedMinVersionAvailableUpdate);
    onSkip();
  };
  return (
    <StartNotice
      icon="download"
      title="Update available"
      text="A new version of Brimlark is available."
      onShown={() => trackEvent(MobileAmpEvent.MinVersionAvailableShown)}
    >
      <ButtonV2 title="Update" width="full" onPress={update} />
      <ButtonV2 title="Skip" width="full" variant="bare" onPress={skip} />
    </StartNotice>
  );
};

/**
 * Other platforms, and a response without a config, have no minimum. On iOS this gives config.ios.
 */
const minimumsOf = (config: ClientConfig | undefined) =>
  Platform.OS === 'ios' || Platform.OS === 'android' ? config?.[Platform.OS] : undefined;

/** Decides once per launch, so that a newer config or a cleared cache never blocks a running app. */
const VersionCheck = ({ onChecked }: { onChecked: (verdict: VersionVerdict) => void }) => {
  const running = useVersion();
  const { data } = useClientConfig();
  useOnMount(() => onChecked(checkVersion(running, minimumsOf(data.result))));
  return null;
};

/** The cached config stays fresh for a month; refetch it in the background for the next launch. */
const useRenewClientConfig = () => {
  const fetchClientConfig = useFetchClientConfig();
  useOnMount(() => {
    fetchClientConfig().catch(() => {});
  });
};

/** Blocks builds that are too old for the backend. */
export const EnsureMinAppVersion = ({ children }: PropsWithChildren) => {
  const [verdict, setVerdict] = useState<VersionVerdict>();
  // Called here rather than in VersionCheck, which unmounts as soon as it has reported.
  useRenewClientConfig();

  if (verdict === 'required') return <UpdateRequired />;
  // Skipping lasts until the next launch, since the verdict lives in component state.
  if (verdict === 'available') return <UpdateAvailable onSkip={() => setVerdict('current')} />;
  if (verdict === 'current') return children;
  // The suspending hook sits in a child because a boundary can't catch its own parent. Suspending
  // here would reach the boundary further out.
  return (
    <Suspense fallback={<FullScreenLoadingIndicator debugName="EnsureMinAppVersion" />}>
      <VersionCheck onChecked={setVerdict} />
    </Suspense>
  );
};
