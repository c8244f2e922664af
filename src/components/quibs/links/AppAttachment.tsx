import type { OpenGraph } from '@/api/records/QuibEmbeds';
import { Text2 } from '@/components/text/Text2';
import { CardDescription, CardPicture, CompactLinkCard } from './CompactLinkCard';

/** A link to the page of a mini app. */
export const AppAttachment = ({ og: { image, title, description } }: { og: OpenGraph }) => (
  <CompactLinkCard square={<CardPicture image={image} />}>
    <Text2 size="sm" weight="medium" numberOfLines={1}>
      {title}
    </Text2>
    <CardDescription text={description} />
  </CompactLinkCard>
);
