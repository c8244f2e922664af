import { Text2 } from '@/components/text/Text2';

/** The validation error for the field above, if any. */
export const ErrorText = ({ message }: { message: string | undefined }) =>
  message && (
    <Text2 color="danger" accessibilityLiveRegion="polite">
      {message}
    </Text2>
  );
