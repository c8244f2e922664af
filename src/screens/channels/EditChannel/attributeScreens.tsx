/*
 * One form edits either the name or the description of a channel, and two thin screens pick which.
 * The attribute selects the field's settings and its tidying, and is also the property that is
 * read from the record and sent in the update.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChannel } from '@/api/channels/channels';
import { useUpdateChannel } from '@/api/channels/ownedChannels';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { TextInputWithCounter } from '@/components/fields/TextInputWithCounter';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { descriptionField, nameField, tidyChannelText } from '../channelForms';
import { alertFailure, useSaveAndClose } from '../saving';

/**
 * The keys must be property names of the channel, since they are used for both reading and
 * writing.
 */
const attributes = {
  name: { field: nameField, tidy: (text: string) => text.trim(), isRequired: true },
  description: { field: descriptionField, tidy: tidyChannelText, isRequired: false },
};

const EditChannelAttribute = ({
  channelKey: key,
  attribute,
}: {
  channelKey: string;
  attribute: keyof typeof attributes;
}) => {
  const { field, tidy, isRequired } = attributes[attribute];
  const { atoms } = useTheme();
  const { data: channel } = useChannel({ key });
  // The field follows the record only until the user types.
  const [typed, setTyped] = useState<string>();
  // With `??` an emptied field stays empty: typed '' is kept, and only undefined falls back to the
  // record. The last '' covers a channel without a value.
  const text = typed ?? channel[attribute] ?? '';
  const updateChannel = useUpdateChannel();
  const { run: save, isBusy } = useSaveAndClose(
    async () => {
      // Tidied only on saving, so spaces can be typed freely; ' Fronds ' is sent as 'Fronds'.
      await updateChannel({ key, [attribute]: tidy(text) });
      return true;
    },
    error => alertFailure('Error editing channel', error),
  );
  // A name of blanks keeps the button disabled, while a description may be saved empty.
  return (
    <View style={[atoms.borderT, styles.form]}>
      <TextInputWithCounter
        {...field}
        value={text}
        onChangeText={setTyped}
        autoCorrect={false}
        clearButtonMode="never"
      />
      <ButtonV2 title="Save changes" disabled={isRequired && !text.trim()} loading={isBusy} onPress={save} />
    </View>
  );
};

const NameForm = ({ route }: ScreenProps<'EditChannelName'>) => (
  <EditChannelAttribute channelKey={route.params.channelKey} attribute="name" />
);

const DescriptionForm = ({ route }: ScreenProps<'EditChannelDescription'>) => (
  <EditChannelAttribute channelKey={route.params.channelKey} attribute="description" />
);

export const EditChannelNameScreen = buildScreen({ name: 'EditChannelName', avoidKeyboard: true }, NameForm);

export const EditChannelDescriptionScreen = buildScreen(
  { name: 'EditChannelDescription', avoidKeyboard: true },
  DescriptionForm,
);

const styles = StyleSheet.create({ form: { flex: 1, justifyContent: 'space-between', padding: sizes.s4 } });
