import type { ComponentProps } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { useLinkifyText } from '@/components/quibs/text/useLinkifyText';
import { Text2 } from '@/components/text/Text2';
import { toOneLine } from '@/utilities/text';

type BioProps = Omit<ComponentProps<typeof Text2>, 'children'> & {
  user: Pick<UserRecord, 'profile'>;
  options?: Parameters<typeof useLinkifyText>[0]['options'];
};

/** What a user says about themselves, if anything, as one paragraph with links. */
export const Bio = ({ user: { profile }, options, ...appearance }: BioProps) => {
  const { text = '', mentions = [], channelMentions = [] } = profile?.bio ?? {};
  const { linkifiedText } = useLinkifyText({
    text: toOneLine(text),
    mentions,
    channelMentions,
    // Otherwise addresses of images would be left out of the text.
    renderedImages: [],
    options,
  });
  return text ? <Text2 {...appearance}>{linkifiedText}</Text2> : null;
};
