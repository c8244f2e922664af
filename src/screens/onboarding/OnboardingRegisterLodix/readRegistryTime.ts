import { usernameRegistryUrl } from '@/settings';
import { within } from '@/utilities/within';

const longestWait = 10_000;

const deviceTime = () => Math.floor(Date.now() / 1000);

/** In seconds. The registry refuses proofs that don't go by its clock; when it won't tell, the phone's serves. */
export const readRegistryTime = async () => {
  const response = await within(longestWait, fetch(`${usernameRegistryUrl}/current-time`));
  const clientTimestamp = deviceTime();
  if (!response.ok) return { timestamp: clientTimestamp, clientTimestamp };
  const { currentTime }: { currentTime: number } = await response.json();
  return { timestamp: currentTime, clientTimestamp };
};
