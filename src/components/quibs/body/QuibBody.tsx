import { type ReactNode, useState } from 'react';
import { Platform } from 'react-native';
import { Text } from '@/components/text/Text';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { keepTaps } from '@/platform/keepTaps';

/** On Android, selection only works if the text was laid out before it became selectable. */
const isSelectableAtOnce = Platform.OS !== 'android';

/** A quib's full text above its embeds. */
export const QuibBody = ({
  bodyWithLinks,
  quibAttachment,
  isFocusedQuib,
}: {
  bodyWithLinks: ReactNode;
  quibAttachment: ReactNode;
  isFocusedQuib: boolean;
}) => {
  const textStyle = useQuibBodyTextStyle(isFocusedQuib);
  const [isSelectable, setIsSelectable] = useState(isSelectableAtOnce);
  const makeSelectable = isSelectable ? undefined : () => setIsSelectable(true);
  return (
    <>
      {bodyWithLinks && (
        <Text
          {...keepTaps}
          style={textStyle}
          selectable={isFocusedQuib && isSelectable}
          onLayout={makeSelectable}
        >
          {bodyWithLinks}
        </Text>
      )}
      {quibAttachment}
    </>
  );
};
