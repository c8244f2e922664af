/*
 * Chooses between the slim row and the full card of a frame. The full card is wrapped in its
 * transaction and frame providers, while the slim row needs neither.
 */
import type { OpenGraph, VellomireFrame } from '@/api/records/QuibEmbeds';
import { FrameTransactionProvider } from '../transactions/FrameTransactionProvider';
import type { FrameControlsProps } from './FrameControls';
import { FrameProvider } from './FrameProvider';
import { FullVellomireFrameAttachmentContent } from './FullFrame';
import { SlimVellomireFrameAttachmentContent } from './SlimFrame';

type VellomireFrameAttachmentProps = FrameControlsProps & {
  frame: VellomireFrame;
  frameUrl: string;
  quibZun: number;
  quibHash: string;
  openGraph?: OpenGraph;
  enforceSlimFrameEmbedRender?: boolean;
};

/** The card of an older, interactive frame. */
export const VellomireFrameAttachment = ({
  frame,
  frameUrl,
  quibZun,
  quibHash,
  openGraph,
  enforceSlimFrameEmbedRender,
  ...controls
}: VellomireFrameAttachmentProps) => {
  const quib = { quibZun, quibHash };
  // Returns before any provider is mounted, so a slim row holds no frame state. The sheet it
  // launches does not pass this flag on, and so renders the full card.
  if (enforceSlimFrameEmbedRender)
    return (
      <SlimVellomireFrameAttachmentContent
        {...quib}
        frame={frame}
        frameUrl={frameUrl}
        title={openGraph?.title}
      />
    );
  // The key sits on the outer provider; a change of hash or address remounts FrameProvider along
  // with it.
  return (
    // A recycled row must not inherit another frame's text, errors or transaction.
    <FrameTransactionProvider key={`${quibHash} ${frameUrl}`}>
      <FrameProvider {...quib} firstFrame={frame} firstFrameUrl={frameUrl}>
        <FullVellomireFrameAttachmentContent {...controls} />
      </FrameProvider>
    </FrameTransactionProvider>
  );
};
