/*
 * Shows a quib's text in a feed and clamps it to 12 lines if it turns out to be longer. A text
 * whose estimated length comes near the limit is first rendered in full and measured; a result
 * over the limit is stored in state and in a module-level cache, which renders it again with the
 * clamp. Text that arrives already cut gets an inline "Show more" instead, but only while no line
 * clamp applies, so the two never appear together.
 */
import { type ReactNode, useState } from 'react';
import { Platform, StyleSheet, useWindowDimensions } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Text } from '@/components/text/Text';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { useTheme } from '@/components/theme/ThemeProvider';
import { keepTaps } from '@/platform/keepTaps';
import { approximateQuibBodyNumLines } from '../layout';
import { onLinesLaidOut } from './laidOutLines';

const maxLines = 12;
/** The estimate's margin of error, to allow for wide letters and large text. */
const estimateMargin = 3;

/**
 * `endsAtLineBreak` tells whether the last visible line ends in a newline, which decides where
 * "Show more" goes.
 */
type Limit = { lines: number; endsAtLineBreak: boolean };

/** Cached line limits, so that a row scrolled back into view doesn't visibly shrink. */
const knownLimits = new Map<string, Limit>();

/** On Android the tap opens the thread instead, which shows the full text. */
const expandsInPlace = Platform.OS !== 'android';

/**
 * The inline form, placed inside a text. Where the tap isn't handled here, it is plain text
 * without a handler, so that it doesn't take the tap.
 */
const ShowMoreText = ({ onPress }: { onPress: () => void }) => {
  const { atoms } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  const [isTouched, setIsTouched] = useState(false);
  return expandsInPlace ? (
    <TextWithPress
      accessibilityRole="button"
      style={[textStyle, atoms.colorLink, isTouched && atoms.opacity75]}
      onPressIn={() => setIsTouched(true)}
      onPressOut={() => setIsTouched(false)}
      onPress={onPress}
    >
      Show more
    </TextWithPress>
  ) : (
    <Text style={[textStyle, atoms.colorLink, styles.label]}>Show more</Text>
  );
};

/**
 * The form on a line of its own, used below a clamped text.
 */
const ShowMoreLine = ({ onPress }: { onPress: () => void }) => {
  const { atoms } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  const label = <Text style={[textStyle, atoms.colorLink, styles.label]}>Show more</Text>;
  if (!expandsInPlace) return label;
  return (
    <Press onPress={onPress} style={styles.showMore} pressedStyle={atoms.opacity75}>
      {label}
    </Press>
  );
};

/** A quib's text in a list, limited to 12 lines until expanded, above its embeds. */
export const FeedQuibBody = ({
  quibHash,
  quibText,
  bodyWithLinks,
  quibAttachment,
  isTruncatedQuibText,
  onShowMorePress,
}: {
  quibHash: string;
  quibText: string;
  bodyWithLinks: ReactNode;
  quibAttachment: ReactNode;
  isTruncatedQuibText: boolean;
  onShowMorePress: () => void;
}) => {
  const { width } = useWindowDimensions();
  const textStyle = useQuibBodyTextStyle();
  // The width is part of the key because text wraps differently after a rotation or resize, so an
  // old limit may not hold.
  const layoutKey = `${quibHash}|${width}`;
  // Keyed by quib, because rows are recycled.
  const [found, setFound] = useState<{ layoutKey: string; limit: Limit }>();
  const [expandedHash, setExpandedHash] = useState<string>();

  const expanded = expandedHash === quibHash;
  // State counts only if it belongs to the quib and width now shown; otherwise the cache answers.
  // The cache alone wouldn't do, since writing to a Map doesn't render anything.
  const foundLimit = found?.layoutKey === layoutKey ? found.limit : knownLimits.get(layoutKey);
  const limit = expanded ? undefined : foundLimit;
  // Lifts the line limit here and tells the caller, which may have cut the text itself.
  const showMore = () => {
    setExpandedHash(quibHash);
    onShowMorePress();
  };
  // An estimate of 4 lines gives 4 * 3 = 12, which is not over 12, so the text isn't measured; an
  // estimate of 5 gives 15 and is.
  const mayBeTooLong = approximateQuibBodyNumLines(quibText) * estimateMargin > maxLines;
  // Stops measuring once a limit is known, as the clamped text would report its clamped size.
  const measuring =
    foundLimit || expanded || !mayBeTooLong
      ? undefined
      : onLinesLaidOut(({ lineCount, endsAtLineBreak }) => {
          // Texts that fit are not cached and are measured again on their next mount.
          if (lineCount <= maxLines) return;
          const limit = { lines: maxLines, endsAtLineBreak: endsAtLineBreak(maxLines) };
          knownLimits.set(layoutKey, limit);
          setFound({ layoutKey, limit });
        });

  return (
    <>
      {bodyWithLinks && (
        // Measured texts are remounted per quib, because layout events only fire when the size changes.
        <Text
          key={mayBeTooLong ? quibHash : undefined}
          {...keepTaps}
          {...measuring}
          style={textStyle}
          numberOfLines={limit?.lines}
        >
          {bodyWithLinks}
          {!limit && isTruncatedQuibText && (
            <>
              {' '}
              <ShowMoreText onPress={showMore} />
            </>
          )}
        </Text>
      )}
      {limit?.endsAtLineBreak && (
        <Text style={textStyle}>
          ... <ShowMoreText onPress={showMore} />
        </Text>
      )}
      {limit && !limit.endsAtLineBreak && <ShowMoreLine onPress={showMore} />}
      {quibAttachment}
    </>
  );
};

const styles = StyleSheet.create({ showMore: { alignSelf: 'flex-start' }, label: { fontWeight: '500' } });
