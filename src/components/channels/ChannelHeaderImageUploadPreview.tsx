import { useChannelHeaderImageUploadPreview } from '@/state/ChannelHeaderImageUploadPreview';
import { CoverPreview } from './CoverPreview';

/** Covers the app while a channel's new cover waits to be applied. */
export const ChannelHeaderImageUploadPreview = () => {
  const { picked, reset } = useChannelHeaderImageUploadPreview();
  if (!picked) return null;
  return <CoverPreview key={picked.id} cover={picked} close={() => reset(picked.id)} />;
};
