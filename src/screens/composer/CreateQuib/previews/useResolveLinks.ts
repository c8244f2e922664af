import { useEffect, useEffectEvent } from 'react';
import { useQuibAttachments } from '@/api/composer/attachments';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import { findPreview } from '@/components/quibs/body/attachmentCaches';
import { webOrigin } from '@/settings';
import { hostOf } from '@/utilities/hostOf';
import { noResolvedEmbeds } from '../../resolvedEmbeds';
import { useComposer } from '../ComposerProvider';
import { linkUrls, type QuibComposerEmbeds, withResponse } from '../embeds';

/** Fetches the records of a quib's links, and hands them to the thread. */
export const useResolveLinks = (localKey: number, embeds: QuibComposerEmbeds) => {
  const { store } = useComposer();
  const links = linkUrls(embeds);
  // The network's own links may be quotes or invites, which the preview cache doesn't hold.
  const known = links.flatMap(url => (hostOf(url) !== hostOf(webOrigin) && findPreview(url)) || []);
  const isKnown = known.length === links.length;
  const response = useQuibAttachments({ embeds: isKnown ? [] : links });

  const takeIn = useEffectEvent((fetched: QuibEmbeds | undefined) => {
    const records = fetched ?? (known.length ? { ...noResolvedEmbeds, urls: known } : undefined);
    if (records) store.updateEmbeds(localKey, current => withResponse(current, records));
  });
  const linkList = links.join(' ');
  // A restore replaces the kept links, and with them what was known about the same URLs.
  const { keptLinks } = embeds;
  useEffect(() => {
    if (linkList || keptLinks.length) takeIn(response);
  }, [linkList, keptLinks, response]);
};
