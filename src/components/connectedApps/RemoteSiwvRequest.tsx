/*
 * Asks the user to approve or cancel a sign-in that another site or app requested. `useAnswer`
 * holds the exchange with the host and the server: it lists an open request as unanswered, and an
 * approval checks the message, signs it and sends the signature. The set `host.unanswered` is
 * shared with the prompt and decides whether closing it counts as a refusal, so the order of
 * changes to it matters.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { isOpenRequest, useUpdateRemoteSiwvRequest } from '@/api/connectedApps/remoteSignIns';
import type { RemoteSiwvRequestRecord } from '@/api/records/ConnectedApps';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { useGuardedChange } from '@/components/buttons/useTapGuard';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { Well } from '@/components/layout/Well';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logInDevOnly } from '@/errors/devLog';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { resolveUsernameShort } from '@/utilities/userNames';

/** The prompt's side of a request. Everything takes the token, since another request may have replaced it. */
export type RequestHost = {
  /** The requests that the user has seen and not answered. Closing the prompt refuses them. */
  unanswered: Set<string>;
  isShowing: (token: string) => boolean;
  close: (token: string) => void;
  refuse: (token: string) => void;
};

/** The custody key's signature of any other text, such as a bearer, could hand over the account. */
const checkMessage = async ({ message, source }: RemoteSiwvRequestRecord, address = '') => {
  // Imported when an approval runs, so showing the prompt does not wait for this module.
  const { isSignInMessage } = await import('@/api/connectedApps/signInMessage');
  // The message has to fit both this account's address and the site named in the request; a throw
  // here ends the approval before anything is signed.
  if (!isSignInMessage(message, { address, domain: source?.domain }))
    throw new Error('A remote sign-in request holds no sign-in message for this account and site');
};

/** Without a site that the message must name, only the message itself tells whom it signs in to. */
const askerOf = ({ message, source }: RemoteSiwvRequestRecord) =>
  source?.domain
    ? source.frame?.name || source.domain
    : (/^(\S+) wants you to/.exec(message)?.[1] ?? 'An app');

type RemoteSiwvRequestProps = { request: RemoteSiwvRequestRecord; host: RequestHost };

const useAnswer = ({ request, host }: RemoteSiwvRequestProps, askerName: string) => {
  const { address, signMessage } = useWallet();
  const updateRequest = useUpdateRemoteSiwvRequest();
  const toast = useRootToast();
  const showFailure = useFailureToast();
  // Stays true after an answer, which keeps the buttons disabled while the sheet is closing.
  const [isAnswered, setIsAnswered] = useState(false);
  const { token, message } = request;
  const isOpen = isOpenRequest(request);

  // Runs again when another token arrives or the request stops being open. In the latter case the
  // token leaves the set before the close, so that closing does not refuse a request that is no
  // longer valid.
  useEffect(() => {
    if (isOpen) {
      host.unanswered.add(token);
    } else {
      logInDevOnly('Request is no longer valid');
      host.unanswered.delete(token);
      host.close(token);
    }
  }, [isOpen, token, host]);

  const approve = useAsyncAction(
    async () => {
      // Closing the sheet now must not race the approval with a refusal.
      host.unanswered.delete(token);
      await checkMessage(request, address);
      // The signature is made first, being part of the update's argument; if signing fails,
      // nothing is sent.
      await updateRequest({ token, signature: await signMessage(message) });
      setIsAnswered(true);
      host.close(token);
      toast.show(`Signed into ${askerName}`, { type: 'generic' });
    },
    {
      onError: error => {
        // The approval had taken the token out, so a failed one puts it back for another try. If
        // the prompt was closed in the meantime, that close refused nothing, so the refusal has to
        // follow here.
        host.unanswered.add(token);
        if (!host.isShowing(token)) host.refuse(token);
        return showFailure(error);
      },
    },
  );

  // Leaves the token in `unanswered`, so that closing the prompt refuses the request; no separate
  // call does it.
  const cancel = () => {
    setIsAnswered(true);
    host.close(token);
  };
  // Covers a running approval, the time after an answer and a request that is no longer open.
  return { approve, cancel, isDisabled: approve.isBusy || isAnswered || !isOpen };
};

export const RemoteSiwvRequest = (props: RemoteSiwvRequestProps) => {
  const { colors } = useTheme();
  const user = useCurrentUser_UNSAFE();
  const { frame } = props.request.source ?? {};
  // A source with the domain `a.example` and no frame name gives `a.example`. Without a domain, a
  // message that begins "b.example wants you to" gives `b.example`, and other text gives "An app".
  const askerName = askerOf(props.request);
  const { approve, cancel, isDisabled } = useAnswer(props, askerName);
  // Each read may name another site.
  useGuardedChange(props.request.message);
  return (
    <View style={styles.sheet}>
      <View style={styles.heading}>
        {frame && <FrameIconImage imageUrl={frame.iconUrl} size={56} />}
        <Text2 size="xl" weight="bold" align="center" accessibilityRole="header" style={styles.title}>
          {`${askerName} wants you to\nSign in with Vellomire`}
        </Text2>
        <View style={[styles.pill, { borderColor: colors.borderDefault }]}>
          <Avatar pfpUrl={user.pfp?.url} diameter={16} />
          <Text2 size="sm">{resolveUsernameShort(user)}</Text2>
        </View>
      </View>
      <View style={styles.rights}>
        <Text2 size="sm" color="faint" weight="semibold">
          {askerName} will be able to:
        </Text2>
        <Well style={styles.row}>
          <Octicons name="person" size={18} />
          <Text2>View your public profile</Text2>
        </Well>
      </View>
      <View style={styles.row}>
        <ButtonV2 title="Cancel" variant="secondary" width="flex1" disabled={isDisabled} onPress={cancel} />
        <GuardedButton
          title="Continue"
          width="flex1"
          loading={approve.isBusy}
          disabled={isDisabled}
          onPress={approve.run}
        />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  sheet: { gap: sizes.s5 },
  heading: { alignItems: 'center', gap: sizes.s3 },
  title: { alignSelf: 'stretch' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingHorizontal: sizes.s3,
    paddingVertical: sizes.s1,
    borderWidth: 1,
    borderRadius: 16,
  },
  rights: { gap: sizes.s2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
});
