import { type ReactNode, useState } from 'react';
import { Platform } from 'react-native';
import { Text } from '@/components/text/Text';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';

/** Android selects only in texts that were laid out before they became selectable. */
const isSelectableAtOnce = Platform.OS !== 'android';

/** The whole text of a quib over its embeds. */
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
        <Text style={textStyle} selectable={isFocusedQuib && isSelectable} onLayout={makeSelectable}>
          {bodyWithLinks}
        </Text>
      )}
      {quibAttachment}
    </>
  );
};
