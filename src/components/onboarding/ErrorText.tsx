import { Text2 } from '@/components/text/Text2';

/** What is wrong with what was typed above it, if anything. */
export const ErrorText = ({ message }: { message: string | undefined }) =>
  message && (
    <Text2 color="danger" accessibilityLiveRegion="polite">
      {message}
    </Text2>
  );
