import { type PropsWithChildren, useRef, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { Press } from '@/components/buttons/Press';
import { TextInputWithCounter } from '@/components/fields/TextInputWithCounter';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { categories, type StepProps } from './wizard';

/** Long enough to see the row react before the sheet closes. */
const dismissDelay = 300;

const StarterPackCategoriesModal = ({
  onSelect,
  onDismiss,
}: {
  onSelect: (label: string) => void;
  onDismiss: () => void;
}) => {
  const sheet = useRef<{ close: () => void }>(null);
  const choose = (label: string) => {
    onSelect(label);
    setTimeout(() => sheet.current?.close(), dismissDelay);
  };
  return (
    <AutoDisplayingBottomSheetModal ref={sheet} name="starterPackCategoriesModal" onDismiss={onDismiss}>
      <PromptScrollView>
        <BottomSheetContentContainer>
          <Categories onChoose={choose} />
        </BottomSheetContentContainer>
      </PromptScrollView>
    </AutoDisplayingBottomSheetModal>
  );
};

const Categories = ({ onChoose }: { onChoose: (label: string) => void }) => (
  <ButtonGroup options={categories.map(label => ({ label, onPress: () => onChoose(label) }))} />
);

const Group = ({ caption, children }: PropsWithChildren<{ caption: string }>) => (
  <View style={styles.group}>
    <Text2 weight="semibold" color="muted">
      {caption}
    </Text2>
    {children}
  </View>
);

export const CreateStarterPacksDetails = ({ state: { name, description, labels }, dispatch }: StepProps) => {
  const { colors, atoms } = useTheme();
  const [isChoosing, setIsChoosing] = useState(false);
  const chooseCategory = () => {
    Keyboard.dismiss();
    setIsChoosing(true);
  };
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <Group caption="Name your starter pack">
        <TextInputWithCounter
          accessibilityLabel="Name your starter pack"
          placeholder="Vellomire Super Fans"
          maxLength={50}
          autoCorrect
          spellCheck
          autoCapitalize="words"
          clearButtonMode="never"
          value={name}
          onChangeText={text => dispatch({ type: 'SetName', name: text })}
        />
      </Group>
      <Group caption="Tell us a little more">
        <TextInputWithCounter
          accessibilityLabel="Tell us a little more"
          placeholder="Write a note"
          maxLength={250}
          multiline
          numberOfLines={4}
          autoCorrect
          spellCheck
          autoCapitalize="sentences"
          inputStyle={styles.description}
          value={description}
          onChangeText={text => dispatch({ type: 'SetDescription', description: text })}
        />
      </Group>
      <Group caption="Select a category (optional)">
        <Press onPress={chooseCategory} style={[styles.select, atoms.border, atoms.roundedLg]}>
          <Text2 color={labels[0] ? 'default' : 'faint'}>{labels[0] ?? 'Select an option'}</Text2>
          <Ionicons name="chevron-down" size={18} color={colors.textFaint} />
        </Press>
      </Group>
      {isChoosing && (
        <StarterPackCategoriesModal
          onSelect={label => dispatch({ type: 'AddLabel', label })}
          onDismiss={() => setIsChoosing(false)}
        />
      )}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  page: { gap: sizes.s6, padding: sizes.s4 },
  group: { gap: sizes.s2 },
  description: { height: 120 },
  select: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: sizes.s3,
  },
});
