import type { PlatformClientConfig } from '@/api/records/ClientConfig';
import { compareVersions } from '@/utilities/versions';

type Running = { nativeApplicationVersion: string | null; nativeBuildVersion: string | null };

export type VersionVerdict = 'required' | 'available' | 'current';

/** A lower version or a lower build is enough; what isn't known is never too old. */
const isBelow = (running: Running, version: string | undefined, build: string | undefined) => {
  const { nativeApplicationVersion, nativeBuildVersion } = running;
  if (!nativeApplicationVersion || !nativeBuildVersion || !version || !build) return false;
  return (
    compareVersions(nativeApplicationVersion, version) < 0 ||
    Number.parseInt(nativeBuildVersion, 10) < Number.parseInt(build, 10)
  );
};

/** Whether the running build must, or may, give way to a newer one. */
export const judgeVersion = (running: Running, minimums: PlatformClientConfig = {}): VersionVerdict => {
  if (isBelow(running, minimums.minNativeAppVersion, minimums.minNativeBuildVersion)) return 'required';
  if (isBelow(running, minimums.minNativeAppVersionForPrompt, minimums.minNativeBuildVersionForPrompt))
    return 'available';
  return 'current';
};
