import { LinkifyIt } from 'linkify-it';
import { useEffect, useEffectEvent, useState } from 'react';
import { useProcessDirectQuibMessageMetadata } from '@/api/directQuibs/send';
import type { DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import type { LinkFinder } from '@/components/quibs/text/linkFinder';
import { logErrorInDevOnly } from '@/errors/devLog';
import { useDebouncedValue } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';

let finder: LinkFinder | undefined;

/** Finds only web links that are written with their scheme. */
export const getDirectQuibsComposerInstance = () => {
  finder ??= new LinkifyIt({ fuzzyLink: false, fuzzyEmail: false }).add('mailto:', null);
  return finder;
};

const linksIn = (text: string) =>
  (getDirectQuibsComposerInstance().match(text) ?? []).map(({ url }) => url).join(' ');

/** A quick response is held back, so that the preview doesn't flicker while a link is typed. */
const heldBack = async <Value>(request: Promise<Value>) => {
  const startedAt = Date.now();
  const response = await request;
  if (Date.now() - startedAt < 2000) await sleep(1500);
  return response;
};

type Resolved = { links: string; metadata?: DirectQuibMessageMetadata };

/** Resolves the links of the text being written, whenever they change. */
export const useLinkMetadata = (message: string) => {
  const processMetadata = useProcessDirectQuibMessageMetadata();
  const links = linksIn(message);
  const isSettled = useDebouncedValue({ value: links, debounceDuration: 350 }) === links;
  const [resolved, setResolved] = useState<Resolved>();
  if (resolved && !links) setResolved(undefined);

  const request = useEffectEvent(() => heldBack(processMetadata({ message })));
  useEffect(() => {
    if (!links || !isSettled) return;
    let isCurrent = true;
    request()
      .then(({ result }) => isCurrent && setResolved({ links, metadata: result.metadata }))
      .catch(error => {
        logErrorInDevOnly(error);
        if (isCurrent) setResolved(previous => previous ?? { links });
      });
    return () => {
      isCurrent = false;
    };
  }, [links, isSettled]);

  return {
    hasLinks: !!links,
    isLoading: !resolved,
    /** Stays while the next links are resolved. */
    shown: resolved?.metadata,
    /** Only ever belongs to the links in the text now. */
    sendable: resolved?.links === links ? resolved.metadata : undefined,
  };
};
