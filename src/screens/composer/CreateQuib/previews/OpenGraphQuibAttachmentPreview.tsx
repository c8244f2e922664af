/*
 * Draws the preview of a single link in the composer. A quoted quib wins over a group invite, an
 * invite over a URL record, and without any of them nothing is drawn. A URL record then becomes
 * one of three cards, depending on the frame data it carries. The remove button lies outside the
 * wrapper that blocks touches, so it can still be pressed.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import type { QuibEmbeds, UrlEmbed } from '@/api/records/QuibEmbeds';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { FrameEmbedAttachment } from '@/components/miniApps/FrameEmbedNext';
import { VellomireFrameAttachment } from '@/components/miniApps/olderFrames/VellomireFrameAttachment';
import { GroupInviteAttachment } from '@/components/quibs/embeds/GroupInviteAttachment';
import { QuoteQuib } from '@/components/quibs/embeds/QuoteQuib';
import { OpenGraphQuibAttachment } from '@/components/quibs/links/OpenGraphQuibAttachment';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { RemoveButton } from './RemoveButton';

const LinkCard = ({ urlEmbed, isSlim }: { urlEmbed: UrlEmbed; isSlim: boolean }) => {
  const { url, image, domain, frame, frameEmbedNext } = urlEmbed.openGraph;
  // Tried first, so a link that carries both kinds of frame is drawn as this one.
  if (frameEmbedNext?.frameEmbed)
    return <FrameEmbedAttachment frameEmbed={frameEmbedNext} quibHash="0xNULL" quibZun={0} disabled />;
  // Without an image or a domain, a link with an older frame falls through to the plain card.
  if (image && domain && frame)
    return <VellomireFrameAttachment frame={frame} frameUrl={url} quibHash="0xNULL" quibZun={0} disabled />;
  return <OpenGraphQuibAttachment urlEmbed={urlEmbed} enforceSlimUrlEmbedRender={isSlim} disabled />;
};

type LinkPreviewProps = {
  url: string;
  /** The records of this link alone. */
  records: QuibEmbeds;
  /**
   * Reaches only the plain card. The caller sets it when the quib has more than one embed.
   */
  isSlim: boolean;
  onRemove: () => void;
};

/** A link as a quote, an invite or a card. Only an older frame's page can be opened from the composer. */
export const OpenGraphQuibAttachmentPreview = ({ url, records, isSlim, onRemove }: LinkPreviewProps) => {
  const { atoms } = useTheme();
  const quoted = records.quibs?.[0];
  const invite = records.groupInvites?.[0];
  // Stays undefined beside a quote or an invite, so at most one of the three is drawn. Both checks
  // on it below then come out true: quotes and invites take no touches and can be removed.
  const urlEmbed = quoted || invite ? undefined : records.urls[0];
  if (!quoted && !invite && !urlEmbed) return null;
  return (
    <Animated.View entering={FadeIn.duration(300)}>
      <RowBoundary rowKey={url}>
        <View style={!urlEmbed?.openGraph.frame && styles.inert}>
          {quoted && (
            <View style={[styles.quote, atoms.border, atoms.roundedLg]}>
              <QuoteQuib quib={quoted} />
            </View>
          )}
          {invite && <GroupInviteAttachment groupInvite={invite} disabled />}
          {urlEmbed && <LinkCard urlEmbed={urlEmbed} isSlim={isSlim} />}
        </View>
      </RowBoundary>
      {!urlEmbed?.openGraph.channel && <RemoveButton label="Remove link" onPress={onRemove} isOnCard />}
    </Animated.View>
  );
};

/**
 * With box-only the wrapper itself receives the touches and its children get none, so a quote
 * can't navigate away.
 */
const styles = StyleSheet.create({
  inert: { pointerEvents: 'box-only' },
  quote: { marginTop: sizes.s2, overflow: 'hidden' },
});
