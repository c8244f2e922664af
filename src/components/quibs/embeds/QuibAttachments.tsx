/*
 * Turns a quib's embeds into a list of components. planEmbeds decides which blocks exist, their
 * order and whether each is slim; the switch then only maps a block's kind to its component. The
 * quib's hash and zun travel along for the components that need them, and the hash also goes into
 * the keys.
 */
import { StyleSheet } from 'react-native';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import { FrameEmbedAttachment } from '@/components/miniApps/FrameEmbedNext';
import { VellomireFrameAttachment } from '@/components/miniApps/olderFrames/VellomireFrameAttachment';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { OpenGraphQuibAttachment } from '../links/OpenGraphQuibAttachment';
import { UnsupportedEmbed } from '../links/UnsupportedEmbed';
import { GroupInviteAttachment } from './GroupInviteAttachment';
import { ImageAttachments } from './ImageAttachments';
import { type EmbedBlock, planEmbeds } from './planEmbeds';
import { QuoteQuib } from './QuoteQuib';
import { VideoAttachment } from './VideoAttachment';

type AttachmentsProps = {
  /**
   * Part of the key of each block except images, such as "0xab 1" for the second block, so a
   * recycled row that gets another quib remounts its videos and links instead of keeping their
   * state.
   */
  hash: string;
  quibZun: number;
  text: string;
  embeds: QuibEmbeds;
  /**
   * Read only by image blocks, like focusedQuibMode.
   */
  shouldFadeInImages: boolean;
  focusedQuibMode: boolean;
  /**
   * Goes to planEmbeds alone and comes back as the slim flag of single blocks. It is not a plain
   * override: a lone quote stays full even when this is true.
   */
  enforceSlimUrlEmbedRender?: boolean;
};

const Attachment = ({
  block,
  hash,
  quibZun,
  shouldFadeInImages,
  focusedQuibMode,
}: Pick<AttachmentsProps, 'hash' | 'quibZun' | 'shouldFadeInImages' | 'focusedQuibMode'> & {
  block: EmbedBlock;
}) => {
  const { atoms } = useTheme();
  switch (block.kind) {
    // The key of this block is the bare kind, so a quib's images must all come in one block; two
    // image blocks would have the same key.
    case 'images':
      return (
        <ImageAttachments
          images={block.images}
          shouldFadeIn={shouldFadeInImages}
          focusedQuibMode={focusedQuibMode}
          quoteQuibMode={false}
          compactQuoteQuibMode={false}
        />
      );
    case 'video':
      return <VideoAttachment quibHash={hash} video={block.video} quoteQuibMode={false} />;
    case 'miniApp':
      return <FrameEmbedAttachment quibHash={hash} quibZun={quibZun} frameEmbed={block.frameEmbed} />;
    case 'frame': {
      // The block's type does not promise a frame, so the check below narrows it and renders
      // nothing when it is absent.
      const { openGraph } = block.urlEmbed;
      return (
        openGraph.frame && (
          <VellomireFrameAttachment
            frame={openGraph.frame}
            frameUrl={openGraph.url}
            openGraph={openGraph}
            quibHash={hash}
            quibZun={quibZun}
            enforceSlimFrameEmbedRender={block.slim}
          />
        )
      );
    }
    case 'link':
      return <OpenGraphQuibAttachment urlEmbed={block.urlEmbed} enforceSlimUrlEmbedRender={block.slim} />;
    case 'unsupported':
      return <UnsupportedEmbed source={block.source} />;
    // QuoteQuib draws no border itself; this box supplies the frame and the rounded corners.
    case 'quote':
      return (
        <Box style={[styles.quote, atoms.border]}>
          <QuoteQuib quib={block.quib} enforceSlimUrlEmbedRender={block.slim} />
        </Box>
      );
    case 'groupInvite':
      return <GroupInviteAttachment groupInvite={block.groupInvite} />;
    default:
      // A kind added to EmbedBlock without a case above fails to compile here.
      return block satisfies never;
  }
};

/** Images are stateless, so a recycled row can reuse them for the next quib. */
const keyOfBlock = ({ kind }: EmbedBlock, hash: string, index: number) =>
  kind === 'images' ? kind : `${hash} ${index}`;

/** All embeds under a quib's text. */
export const QuibAttachments = ({ text, embeds, enforceSlimUrlEmbedRender, ...shared }: AttachmentsProps) =>
  planEmbeds(embeds, text, { enforceSlimUrlEmbedRender }).map((block, index) => (
    <Attachment key={keyOfBlock(block, shared.hash, index)} block={block} {...shared} />
  ));

const styles = StyleSheet.create({ quote: { marginTop: sizes.s2, borderRadius: 12, ...clipped } });
