import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

type Answer = { title: string; onPress: () => unknown };

/** A title, a few words, and two answers of which the second goes on. */
export const PromptQuestion = ({
  title,
  text,
  decline,
  accept,
}: {
  title: string;
  text: string;
  decline: Answer;
  accept: Answer;
}) => {
  const [isBusy, setIsBusy] = useState(false);
  const goOn = async () => {
    setIsBusy(true);
    await accept.onPress();
    setIsBusy(false);
  };
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title={title} />
      <Text2 color="muted">{text}</Text2>
      <View style={styles.answers}>
        <ButtonV2 {...decline} variant="secondary" width="flex1" />
        <ButtonV2 title={accept.title} width="flex1" loading={isBusy} onPress={goOn} />
      </View>
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  answers: { flexDirection: 'row', gap: sizes.s2, marginTop: sizes.s6 },
});
