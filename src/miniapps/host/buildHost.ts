import { randomUUID } from 'expo-crypto';
import type { FrameDetails, NotificationDetails } from '@/api/records/FrameDetails';
import { monitoring } from '@/platform/monitoring';
import { appPackageId, walletAnnouncementIcon } from '@/settings';
import { createRateLimit } from '@/utilities/rateLimit';
import { sleep } from '@/utilities/scheduling';
import {
  type PrimaryButton,
  toChannel,
  toPrimaryButton,
  toProviderRequest,
  toReadyOptions,
  toSignInOptions,
  toUser,
  toWebUrl,
} from '../bridge/arguments';
import { tooManyRequestsError } from '../bridge/rpc';
import { AddFrame, DEFAULT_READY_OPTIONS, type Emit, type MiniAppContext } from '../formats/host';
import type { Pacing } from './pacing';
import { requestWalletOrChain, type WalletAccess } from './walletRequests';

const minSplashDuration = 600;
const maxActionsPerSecond = 10;

/** What the host keeps for as long as its screen is open; the host object itself is rebuilt when its inputs change. */
export const createHostSession = () => {
  let hasAskedToAdd = false;
  let uuid: string | undefined;
  const mayAct = createRateLimit(maxActionsPerSecond);
  const splashEnd = sleep(minSplashDuration);
  return {
    splashEnd,
    getUuid: () => (uuid ??= randomUUID()),
    /** True only the first time. */
    mayAskToAdd: () => {
      const isFirst = !hasAskedToAdd;
      hasAskedToAdd = true;
      return isFirst;
    },
    /** For calls that sign, or open a sheet or a link: a loop of them would freeze the app. */
    countAction: () => {
      if (!mayAct()) throw tooManyRequestsError();
    },
  };
};

export type HostInputs = {
  session: ReturnType<typeof createHostSession>;
  pacing: Pacing;
  /** The launched URL. */
  url: string;
  context: MiniAppContext;
  emit: Emit;
  custody: { address?: `0x${string}`; signMessage: (message: string) => Promise<string> };
  wallet: WalletAccess;
  screen: {
    close: () => void;
    hideSplash: () => void;
    disableNativeGestures: () => void;
    setPrimaryButton: (options: PrimaryButton) => void;
  };
  /** The launched domain's record, once a read that is under way has ended. */
  getFrame: () => Promise<FrameDetails | undefined>;
  confirmAdd: (frame: FrameDetails) => Promise<{ notificationDetails?: NotificationDetails }>;
  openUrl: (url: string) => void;
  followChannel: (channel: { key: string }) => Promise<{ followed: boolean }>;
  viewProfile: (user: { zun: number }) => Promise<void>;
};

/** The characters that a sign-in message allows in its URI. */
const plainUri = /^[\w:/?#[\]@!$&'()*+,;=.~%-]+$/;

/** The page chooses only the nonce and the times, so the signature is of no use on any other site. */
const signIn = async ({ url, context, custody }: HostInputs, options: ReturnType<typeof toSignInOptions>) => {
  const { buildSignInMessage } = await import('@/api/connectedApps/signInMessage');
  if (!custody.address) throw new Error('Not signed in');
  const { hostname, href } = new URL(url);
  const message = buildSignInMessage({
    ...options,
    domain: hostname,
    uri: plainUri.test(url) ? url : href,
    address: custody.address,
    zun: context.user.zun,
  });
  const signature = await custody.signMessage(message);
  if (!signature) throw new Error('Failed to sign the message');
  return { message, signature };
};

const addFrame = async ({ session, emit, getFrame, confirmAdd }: HostInputs) => {
  const frame = await getFrame();
  if (!frame) {
    emit({ event: 'frame_add_rejected', reason: 'invalid_domain_manifest' });
    throw new AddFrame.InvalidDomainManifest();
  }
  if (frame.viewerContext?.favorited) {
    const { notificationDetails } = frame.viewerContext;
    emit({ event: 'frame_added', notificationDetails });
    return { notificationDetails };
  }
  if (session.mayAskToAdd()) return confirmAdd(frame);
  emit({ event: 'frame_add_rejected', reason: 'rejected_by_user' });
  throw new AddFrame.RejectedByUser();
};

/** Everything that a running mini app can read or call. Every argument comes from a stranger's code. */
export const buildHost = (inputs: HostInputs) => {
  const { session, screen, emit } = inputs;

  const action =
    <Argument, Result>(check: (argument: unknown) => Argument, act: (argument: Argument) => Result) =>
    async (argument: unknown) => {
      const checked = check(argument);
      session.countAction();
      return act(checked);
    };

  return {
    context: inputs.context,
    close: () => screen.close(),
    ready: async (options: unknown) => {
      const { disableNativeGestures } = toReadyOptions(options ?? DEFAULT_READY_OPTIONS);
      monitoring.addTiming('app_frame_splash_hidden');
      await session.splashEnd;
      screen.hideSplash();
      if (disableNativeGestures) screen.disableNativeGestures();
    },
    setPrimaryButton: (options: unknown) => screen.setPrimaryButton(toPrimaryButton(options)),
    signIn: action(toSignInOptions, options => signIn(inputs, options)),
    openUrl: action(toWebUrl, async url => {
      await inputs.pacing.awaitPauseEnd();
      inputs.openUrl(url);
    }),
    followChannel: action(toChannel, inputs.followChannel),
    viewProfile: action(toUser, inputs.viewProfile),
    addFrame: () => addFrame(inputs),
    ethProviderRequest: (request: unknown) => requestWalletOrChain(inputs.wallet, toProviderRequest(request)),
    eip6963RequestProvider: () =>
      emit({
        event: 'eip6963:announceProvider',
        info: {
          name: 'Brimlark Connected Wallet',
          icon: walletAnnouncementIcon,
          rdns: appPackageId,
          uuid: session.getUuid(),
        },
      }),
  } satisfies Record<string, MiniAppContext | ((argument: unknown) => unknown)>;
};
