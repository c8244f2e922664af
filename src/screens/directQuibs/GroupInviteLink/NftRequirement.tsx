/*
 * Keeps the state of the "Must hold NFT" option of a group invite and draws the card for it. The
 * hook starts from the saved criteria, and the component takes what the hook returns as its props,
 * so the owner of the hook can draw the card and also call `validate` when saving. Typed text
 * becomes a collection id through `collectionId` on each render. The switch, the text, the verdict
 * glyph and the error box are separate pieces of state, because they change at different moments.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import type { DirectQuibGroupInviteCriteria } from '@/api/records/DirectQuibGroupInvite';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { TextInput } from '@/components/fields/TextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { nftCollectionsHelpUrl } from '@/settings';
import { collectionId, collectionText } from './criteria';

/**
 * Opening the browser is not awaited, so a failure goes to `trackError` instead of becoming an
 * unhandled rejection.
 */
const openNFTDoc = () => void openInAppBrowser(nftCollectionsHelpUrl).catch(trackError);

export const useNftRequirement = (saved: DirectQuibGroupInviteCriteria) => {
  // A missing list and an empty one both start the switch off, while `['my-set']` starts it on.
  const [isOn, setIsOn] = useState(!!saved.hasCollectionIds?.length);
  // Becomes the field's `autoFocus`: a field that appears through the switch takes the focus, one
  // shown from saved criteria does not.
  const [wasToggled, setWasToggled] = useState(false);
  const [text, setText] = useState(collectionText(saved));
  // Undefined means not judged yet, and then neither the check nor the "x" is drawn.
  const [isValid, setIsValid] = useState<boolean>();
  const [hasError, setHasError] = useState(false);
  const id = collectionId(text);
  // Runs on blur and from `validate`, so the verdict doesn't flicker with each keystroke.
  const mark = () => setIsValid(!!id);
  return {
    isOn,
    wasToggled,
    text,
    isValid,
    hasError,
    mark,
    // The text survives switching off, so switching on again brings it back. Its verdict stays
    // too, unless the field is empty.
    toggle: () => {
      setIsOn(!isOn);
      setWasToggled(true);
      setHasError(false);
      if (!text) setIsValid(undefined);
    },
    changeText: (next: string) => {
      setText(next);
      setHasError(false);
    },
    /** The collection ids to save. Without a usable collection, shows the error and returns nothing. */
    validate: () => {
      // An empty list is a valid answer, "no collection required". Callers must tell it apart from
      // undefined, which means there is nothing fit to save.
      if (!isOn) return [];
      mark();
      setHasError(!id);
      return id ? [id] : undefined;
    },
  };
};

export const NftRequirement = ({
  isOn,
  wasToggled,
  text,
  isValid,
  hasError,
  mark,
  toggle,
  changeText,
}: ReturnType<typeof useNftRequirement>) => {
  const { colors, atoms } = useTheme();
  return (
    <>
      <View style={[styles.box, atoms.border, atoms.roundedLg]}>
        <SwitchRow label="Must hold NFT" value={isOn} onChange={toggle} />
        {isOn && (
          <Animated.View entering={FadeIn} style={[styles.row, atoms.borderT]}>
            <TextInput
              variant="bare"
              placeholder="Add collection URL..."
              autoFocus={wasToggled}
              autoCorrect={false}
              value={text}
              onChangeText={changeText}
              onBlur={mark}
              containerStyle={atoms.flex1}
              inputStyle={styles.input}
            />
            {isValid !== undefined && (
              <Octicons
                name={isValid ? 'check' : 'x'}
                color={isValid ? colors.textSuccess : colors.textDanger}
              />
            )}
          </Animated.View>
        )}
      </View>
      {isOn && (
        <Text2 size="sm" color="faint">
          Accepts OpenSea URLs or CAIP-10.{' '}
          <TextWithPress style={atoms.colorLink} onPress={openNFTDoc}>
            Learn more
          </TextWithPress>
        </Text2>
      )}
      {hasError && (
        <View
          role="alert"
          style={[
            styles.error,
            atoms.rounded,
            { borderColor: colors.textDanger, backgroundColor: colors.bgLightRed },
          ]}
        >
          <Text2 size="sm">Invalid collection URL provided. Please try again.</Text2>
        </View>
      )}
    </>
  );
};

const styles = StyleSheet.create({
  box: { paddingHorizontal: sizes.s3 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: 48 },
  input: { paddingHorizontal: 0 },
  error: { borderWidth: 1, padding: sizes.s3 },
});
