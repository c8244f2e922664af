/*
 * Asks the backend which embed a url carries and previews it the way a post would get it, in debug
 * mode. The url field is remembered between visits, but under its own key, so it doesn't mix with
 * the launch tool's url.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useValidateFrameEmbedV2 } from '@/api/miniApps/validation';
import type { MiniAppEmbed } from '@/api/records/QuibEmbeds';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { FrameEmbedNext } from '@/components/miniApps/FrameEmbedNext';
import { Text2 } from '@/components/text/Text2';
import { showAlert } from '@/platform/showAlert';
import { ToolField, ToolHeading, ToolLabel, ToolRow, verbatim } from '../DevTools/toolParts';
import { useRememberedText } from './useRememberedText';

export const FrameEmbed = ({ url: given }: { url?: string }) => {
  const validate = useValidateFrameEmbedV2();
  const url = useRememberedText('debug_frame_embed.url', given);
  // Has three states: undefined before the first answer, which hides the preview; an object
  // without `frameEmbedNext`, which shows "No frame embed found"; and one with it, which shows the
  // embed.
  const [result, setResult] = useState<{ frameEmbedNext?: MiniAppEmbed }>();

  // The url is stored before the request goes out, so it is remembered even when the request
  // fails. A failure brings up an alert.
  const preview = () => {
    url.store();
    validate({ url: url.text })
      .then(response => setResult(response.result))
      .catch(() => showAlert('Failed to fetch frame'));
  };

  return (
    <>
      <ToolHeading
        title="Frame Embed"
        subtitle="Validate and preview a frame embed"
        docsSection="frame-embed-metatags"
      />
      <ToolField
        {...verbatim}
        label="URL"
        accessibilityLabel="Embed URL"
        value={url.text}
        onChangeText={url.setTrimmed}
      />
      <ToolRow>
        <ButtonV2 title="Reset" variant="secondary" width="flex1" onPress={url.reset} />
        <ButtonV2 title="Preview" width="flex1" onPress={preview} />
      </ToolRow>
      {result && (
        <>
          <ToolLabel text="Preview" />
          {result.frameEmbedNext ? (
            <FrameEmbedNext frameEmbed={result.frameEmbedNext} context={{ type: 'dev_preview' }} debug />
          ) : (
            <Text2 color="faint" style={styles.none}>
              No frame embed found
            </Text2>
          )}
        </>
      )}
    </>
  );
};

const styles = StyleSheet.create({ none: { fontStyle: 'italic' } });
