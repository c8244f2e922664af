import { usernameRegistryUrl } from '@/settings';
import { withTimeout } from '@/utilities/withTimeout';

const maxWait = 10_000;

const deviceTime = () => Math.floor(Date.now() / 1000);

/** In seconds. The registry rejects proofs that don't match its clock; falls back to the device's clock. */
export const readRegistryTime = async () => {
  const response = await withTimeout(maxWait, fetch(`${usernameRegistryUrl}/current-time`));
  const clientTimestamp = deviceTime();
  if (!response.ok) return { timestamp: clientTimestamp, clientTimestamp };
  const { currentTime }: { currentTime: number } = await response.json();
  return { timestamp: currentTime, clientTimestamp };
};
