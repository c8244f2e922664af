/*
 * Turns a quib record into the pieces a row or a thread renders: linkified text, attachments and a
 * like icon. `planBody` first strips a trailing link that is shown as an embed and decides where
 * to cut; its result then feeds both the linkifier and the icon choice. The only state is the hash
 * of the quib that was expanded.
 */
import { useState } from 'react';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useUserAppContext } from '@/state/UserAppContext';
import { likeIconType } from '../actions/likeIconType';
import { QuibAttachments } from '../embeds/QuibAttachments';
import { useLinkifyText } from '../text/useLinkifyText';
import { useQuibAttachmentCache } from './attachmentCaches';
import { planBody } from './planBody';

/**
 * Drops missing and empty names; the default covers quibs without a mentions list.
 */
const present = (names: (string | undefined)[] = []) => names.filter(name => !!name) as string[];

const tokenMentionsOf = (embeds: QuibEmbeds | undefined) =>
  embeds?.urls.flatMap(({ token }) => (token ? [token.ca] : [])) ?? [];

/** A quib's linkified text, embeds and like icon. */
export const useQuibBody = ({
  quib,
  shouldFadeInImages,
  isFocusedQuib,
  truncateQuibText,
  enforceSlimUrlEmbedRender,
}: {
  quib: QuibRecord;
  shouldFadeInImages: boolean;
  isFocusedQuib: boolean;
  truncateQuibText: boolean;
  enforceSlimUrlEmbedRender?: boolean;
}) => {
  const { hash, text, author } = quib;
  // Keyed by quib, so that a recycled row doesn't stay expanded.
  const [wholeQuib, setWholeQuib] = useState<string>();
  const { regularQuibByteLimit } = useUserAppContext();
  const published = useQuibAttachmentCache({ zun: author.zun, hash });
  // The record's own embeds win; those remembered at publishing only fill in while it has none.
  const embeds = quib.embeds ?? published?.embeds;

  // The length is judged after stripping, so a hidden link doesn't count. With a limit of 100, a
  // text of 110 stays whole and one of 111 is cut at 100.
  const { quibText, cutAt } = planBody({
    text,
    embeds,
    limit: regularQuibByteLimit,
    mayCut: truncateQuibText && !isFocusedQuib && wholeQuib !== hash,
  });
  const { linkifiedText, hasOnlyImages } = useLinkifyText({
    text: quibText,
    cutAt,
    mentions: present(quib.mentions?.map(({ username }) => username)),
    channelMentions: present(quib.channelMentions?.map(({ key }) => key)),
    tokenMentions: tokenMentionsOf(quib.embeds),
    renderedImages: present(embeds?.images.map(({ sourceUrl }) => sourceUrl)),
  });

  // The icon comes from the stripped text, so "gm" followed by the link of a rendered image still
  // gets the gm icon. The attachments get the original text.
  return {
    quibText,
    bodyWithLinks: hasOnlyImages ? null : linkifiedText,
    likeIcon: likeIconType(quibText),
    quibAttachment: embeds && (
      <QuibAttachments
        hash={hash}
        quibZun={author.zun}
        text={text}
        embeds={embeds}
        shouldFadeInImages={shouldFadeInImages}
        focusedQuibMode={isFocusedQuib}
        enforceSlimUrlEmbedRender={enforceSlimUrlEmbedRender}
      />
    ),
    isTruncatedQuibText: cutAt !== undefined && !hasOnlyImages,
    // Passing false clears the stored hash and allows the cut again.
    setTruncateDisabled: (isDisabled: boolean) => setWholeQuib(isDisabled ? hash : undefined),
  };
};
