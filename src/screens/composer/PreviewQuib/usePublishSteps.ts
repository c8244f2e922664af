import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { acceptMissing } from '@/api/client/apiErrors';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { useCreateQuib } from '@/api/composer/createQuib';
import { useDeleteQuib } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { rememberAttachments } from '@/components/quibs/body/attachmentCaches';
import { ResultReturnedNullError } from '@/errors/errors';
import type { RouteParameters } from '@/routing/routes';
import { useComposerOptimisticImages } from '@/state/ComposerOptimisticImages';
import { useUserAppContext } from '@/state/UserAppContext';
import { dropLatestLocalDraft } from '../localDraft';
import { quibByteLength } from '../quibLength';
import { settleQuibs, withoutDuplicates } from './createOnce';
import type { PublishSteps } from './publishThread';
import { waitForUploads } from './waitForUploads';

export type Preview = RouteParameters['PreviewQuib'];
export type PreviewedQuib = Preview['queuedQuibs'][number];

/** What failed attempts have left published, by author. The next attempt may come from another preview. */
const leftoversByZun = new Map<number, Set<QuibRecord>>();

const leftoversOf = (zun: number) => {
  const leftovers = leftoversByZun.get(zun) ?? new Set();
  leftoversByZun.set(zun, leftovers);
  return leftovers;
};

/** Returns a function that makes the steps of one attempt. `mayCreate` is called when the uploads are done. */
export const usePublishSteps = ({ queuedQuibs, parentQuibHash, channelKey }: Preview) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { regularQuibByteLimit } = useUserAppContext();
  const { images } = useComposerOptimisticImages();
  const { trackEvent } = useAnalytics();
  const { apiClient } = useVellomireApiClient();
  const createQuib = useCreateQuib();
  const deleteQuib = useDeleteQuib();

  const trackQuibs = () => {
    queuedQuibs.forEach(({ text }, index) => {
      trackEvent(AmpEvent.QuibMessage, {
        'is reply': !!parentQuibHash || index > 0,
        'is channel': !!channelKey,
        'channel name': channelKey ?? '',
        'is long quib': quibByteLength(text) > regularQuibByteLimit,
      });
    });
  };

  const requests = withoutDuplicates({
    create: async ({ quibText, embeds, parentQuibHash }) => {
      const quib = (await createQuib({ zun, quibText, parentQuibHash, embeds, channelKey }))?.result?.quib;
      if (!quib?.hash) throw new ResultReturnedNullError({ screenOrProviderId: 'PreviewQuibScreen' });
      return quib;
    },
    remove: quib => deleteQuib({ quib }).catch(acceptMissing),
    fetchLatest: async () => (await apiClient.getUserQuibsAndReplies({ zun, limit: 50 })).data.result.quibs,
  });

  const create = async ({ text, embeds, processedEmbeds }: PreviewedQuib, parent: string | undefined) => {
    const quib = await requests.create({ quibText: text.trim(), parentQuibHash: parent, embeds, channelKey });
    if (processedEmbeds)
      rememberAttachments({ embeds: processedEmbeds, quibText: quib.text, zun, hash: quib.hash });
    return quib;
  };

  /** If the app ends before the autosave is gone, publishing the restored thread must find these quibs. */
  const settle = async (quibs: QuibRecord[]) => {
    await dropLatestLocalDraft(zun);
    settleQuibs(quibs);
  };

  return (mayCreate: () => boolean): PublishSteps<PreviewedQuib> => ({
    waitForUploads: () =>
      waitForUploads(
        images,
        queuedQuibs.flatMap(quib => quib.embeds),
      ),
    beginCreating: () => {
      if (!mayCreate()) return false;
      trackQuibs();
      return true;
    },
    create,
    remove: requests.remove,
    settle,
    leftovers: leftoversOf(zun),
  });
};
