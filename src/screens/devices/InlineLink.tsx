import { Text2 } from '@/components/text/Text2';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';

/** A link inside a sentence, which opens outside the app. */
export const InlineLink = ({ title, url, size }: { title: string; url: string; size?: 'sm' }) => (
  <Text2
    size={size}
    color="primary"
    weight="medium"
    accessibilityRole="link"
    onPress={() => openAddress(url).catch(trackError)}
  >
    {title}
  </Text2>
);
