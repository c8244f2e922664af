/*
 * Searches places for the typed text and lists the matches to choose from. Each result that
 * arrives is kept in state together with its text, and the list is drawn from that copy, so it
 * survives while the next search runs. Before the first result there is a loading indicator, and a
 * failed search gives an error with a retry.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNonSuspenseFindLocation } from '@/api/explore/locations';
import type { UserLocation } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { keepPredictions } from './locationDraft';

type PanelProps = { q: string; onPressPrediction: (prediction: UserLocation) => void };
/**
 * The text is stored with its own results, because the text in the field may have moved on by the
 * time they are drawn or reported.
 */
type Predictions = { q: string; predictions: UserLocation[] };

const LocationPredictionList = ({ q, predictions, onPressPrediction }: PanelProps & Predictions) => {
  const { atoms } = useTheme();
  const { places } = keepPredictions(predictions, q);
  // Reporting is a side effect and so stays out of render. Both values come from the stored copy,
  // so a new render with the same result doesn't report it twice.
  useEffect(() => {
    for (const report of keepPredictions(predictions, q).reports) trackError(report);
  }, [predictions, q]);

  // Also reached when there were results but none of the first five had both an id and a
  // description.
  if (!places.length)
    return <Empty icon="location" message="No locations match your query." justify="start" />;
  return (
    <View>
      {places.map(place => (
        <Press
          key={place.placeId}
          onPress={() => onPressPrediction(place)}
          style={[styles.row, atoms.borderB]}
        >
          <Text2>{place.description}</Text2>
        </Press>
      ))}
      <Text2 size="sm" color="muted" align="right" style={styles.attribution}>
        via Google
      </Text2>
    </View>
  );
};

/** The places that match a text. A failed search affects only this panel. */
export const FreeTextFindLocation = ({ q, onPressPrediction }: PanelProps) => {
  const { data, error, refetch } = useNonSuspenseFindLocation({ q });
  const predictions = data?.result.predictions;
  // The previous rows stay while the next letter is looked up, so that the list doesn't flicker.
  const [shown, setShown] = useState<Predictions>();
  // Compares by identity and sets state during render. The next pass finds the same array and
  // stops. From 'Be' to 'Ber', predictions is undefined until the new result arrives, and the rows
  // for 'Be' stay until then.
  if (predictions && predictions !== shown?.predictions) setShown({ q, predictions });

  // Checked before the kept rows, so a failed search for 'Ber' shows the error and not the matches
  // for 'Be'. If this text already has predictions, a failed refetch leaves them in place.
  if (error && !predictions)
    return <FullScreenRetryableError error={error} resetErrorBoundary={async () => void (await refetch())} />;
  return shown ? (
    <LocationPredictionList {...shown} onPressPrediction={onPressPrediction} />
  ) : (
    <LoadingIndicator style={styles.row} />
  );
};

const styles = StyleSheet.create({
  row: { minHeight: sizes.s12, justifyContent: 'center' },
  attribution: { marginTop: sizes.s2 },
});
