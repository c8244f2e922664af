import type { PlatformClientConfig } from '@/api/records/ClientConfig';
import { compareVersions } from '@/utilities/versions';

type Running = { nativeApplicationVersion: string | null; nativeBuildVersion: string | null };

export type VersionVerdict = 'required' | 'available' | 'current';

/** True if either the version or the build is lower; unknown values never count as too old. */
const isBelow = (running: Running, version: string | undefined, build: string | undefined) => {
  const { nativeApplicationVersion, nativeBuildVersion } = running;
  if (!nativeApplicationVersion || !nativeBuildVersion || !version || !build) return false;
  return (
    compareVersions(nativeApplicationVersion, version) < 0 ||
    Number.parseInt(nativeBuildVersion, 10) < Number.parseInt(build, 10)
  );
};

/** Whether an update is required, optional or unnecessary. */
export const checkVersion = (running: Running, minimums: PlatformClientConfig = {}): VersionVerdict => {
  if (isBelow(running, minimums.minNativeAppVersion, minimums.minNativeBuildVersion)) return 'required';
  if (isBelow(running, minimums.minNativeAppVersionForPrompt, minimums.minNativeBuildVersionForPrompt))
    return 'available';
  return 'current';
};
