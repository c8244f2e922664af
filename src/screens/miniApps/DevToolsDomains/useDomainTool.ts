/*
 * Runs the three actions of the domain screen and keeps the results of two of them. Generating
 * signs a manifest with the custody wallet and puts it on the clipboard; checking asks the backend
 * about a hosted manifest; verifying sends pasted text instead. Problems with the input and failed
 * state requests are reported as toasts.
 */
import { setStringAsync } from 'expo-clipboard';
import { useState } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { useGetDomainManifestState, useRefreshDomainManifestState } from '@/api/miniApps/validation';
import type { DomainManifestState } from '@/api/records/FrameDetails';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { generateDomainManifest } from '@/miniapps/formats/generateDomainManifest';
import { parseDomain } from './parseDomain';

const copyManifest = async (request: Parameters<typeof generateDomainManifest>[0]) => {
  const manifest = await generateDomainManifest(request);
  // Throwing before the copy keeps an unsigned manifest off the clipboard.
  if (!manifest.accountAssociation.signature) throw new Error('The custody key gave no signature');
  return setStringAsync(JSON.stringify(manifest, null, 2));
};

export const useDomainTool = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const { address: custodyAddress, signMessage } = useWallet();
  const refreshState = useRefreshDomainManifestState();
  const getState = useGetDomainManifestState();
  const toast = useRootToast();
  const [checked, setChecked] = useState<DomainManifestState>();
  const [verified, setVerified] = useState<DomainManifestState>();

  // `void` makes this return undefined, so `generate` can show a problem and leave in one
  // statement.
  const showProblem = (text: string) => void toast.show(text, { type: 'danger', placement: 'top' });
  const showFailure = () => showProblem('Failed to fetch state, please notify the team');

  // The domain and the custody address are tested before anything is signed, so a bad entry such
  // as "example", with its single label, asks for no signature.
  const generate = async (text: string, includeFrameConfig: boolean) => {
    const domain = parseDomain(text);
    if (!domain) return showProblem('Invalid domain');
    if (!custodyAddress) return showProblem('No custody address');
    const request = { domain, zun, custodyAddress, signMessage, includeFrameConfig };
    // A failure is tracked and turns into undefined, which skips the "Manifest copied" toast.
    const isCopied = await copyManifest(request).catch(error => void trackError(error));
    if (isCopied) toast.show('Manifest copied', { placement: 'top' });
  };

  const check = (text: string) => {
    // Clears the old result first, so it isn't shown next to a domain it doesn't belong to.
    setChecked(undefined);
    const domain = parseDomain(text);
    if (domain) refreshState({ domain }).then(setChecked, showFailure);
    else showProblem('Invalid domain');
  };

  // The text goes to the backend as it is; nothing here parses the JSON.
  const verify = (manifest: string) => {
    setVerified(undefined);
    getState({ manifest }).then(setVerified, showFailure);
  };

  return { generate, check, checked, verify, verified };
};
