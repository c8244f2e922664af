/*
 * Draws what is attached to one queued quib and connects its removal. The embeds are read from the
 * thread by local key, and two hooks work on them, one fetching the records of links and one
 * dropping lost images; both write back to the thread under the same key. Removal goes by URL,
 * except for a video that is still uploading, which is cancelled instead.
 */
import { StyleSheet, View } from 'react-native';
import { useAbandonVideoUpload } from '@/api/videos/uploadVideo';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { trackError } from '@/errors/trackError';
import { hostOf } from '@/utilities/hostOf';
import { noResolvedEmbeds, pickEmbeds } from '../../resolvedEmbeds';
import { useQuibComposerEmbeds, useThreadValue } from '../ComposerProvider';
import { type ComposerVideoEmbed, embedUrls, linkUrls, uploadingStatus } from '../embeds';
import { embedsOf } from '../thread';
import { ImagePreviews } from './ImagePreviews';
import { OpenGraphQuibAttachmentPreview } from './OpenGraphQuibAttachmentPreview';
import { useDropLostImages } from './useDropLostImages';
import { useResolveLinks } from './useResolveLinks';
import { VideoAttachmentQuibAttachmentPreview } from './VideoAttachmentQuibAttachmentPreview';

/** A link that isn't in the text would be sent unseen, so it gets a plain card until its preview arrives. */
const plainCards = (urls: string[]) => ({
  ...noResolvedEmbeds,
  urls: urls.map(url => ({ openGraph: { url, domain: hostOf(url), title: url } })),
});

/** Everything under a queued quib's text: upload progress, errors and what is attached. */
export const QuibComposerEmbedsPreviews = ({ localKey }: { localKey: number }) => {
  const media = useQuibComposerEmbeds();
  const abandonVideoUpload = useAbandonVideoUpload();
  const embeds = useThreadValue(thread => embedsOf(thread, localKey));
  useResolveLinks(localKey, embeds);
  useDropLostImages(localKey, embeds);
  const { images, videos, pendingVideo, error } = embeds;
  const status = uploadingStatus(embeds);
  // Each entry is a whole set of records, so the plain cards join as one more set behind the
  // fetched ones. They are made for kept links only, as a typed link can be seen in the text.
  const sources = [...embeds.resolved, plainCards(embeds.keptLinks)];

  const remove = (url: string) => media.remove(localKey, url);
  // The preview goes first and doesn't wait for the upload to be abandoned. If that fails, the
  // error is tracked and the video stays removed.
  const removeVideo = ({ url, videoId }: ComposerVideoEmbed) => {
    remove(url);
    abandonVideoUpload({ videoId }).catch(trackError);
  };
  // A pending video takes its status into its own preview through the spread, so the separate
  // status row is left out then, or the progress would show twice. Links are drawn slim by the
  // count of everything that would be sent, not of links alone: one image and one link make 2, so
  // the link's card is slim.
  return (
    <>
      {!!status && !pendingVideo && (
        <View style={styles.status}>
          <LoadingIndicator />
          <Text2 size="sm" color="muted">
            {status}
          </Text2>
        </View>
      )}
      {!!error && (
        <Text2 size="sm" color="danger" role="alert">
          {error}
        </Text2>
      )}
      {images.length > 0 && <ImagePreviews images={images} onRemove={remove} />}
      {videos.map(video => (
        <VideoAttachmentQuibAttachmentPreview
          key={video.videoId}
          uri={video.url}
          video={video}
          onRemove={() => removeVideo(video)}
        />
      ))}
      {pendingVideo && (
        <VideoAttachmentQuibAttachmentPreview
          {...pendingVideo}
          uri={pendingVideo.video.uri}
          onRemove={media.cancelActiveVideoUpload}
        />
      )}
      {linkUrls(embeds).map(url => (
        <OpenGraphQuibAttachmentPreview
          key={url}
          url={url}
          records={pickEmbeds([url], sources)}
          isSlim={embedUrls(embeds).length > 1}
          onRemove={() => remove(url)}
        />
      ))}
    </>
  );
};

const styles = StyleSheet.create({ status: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 } });
