import { Dimensions, PixelRatio } from 'react-native';
import { isAbsoluteUrl } from '@/routing/urls';
import { imageResizePrefix, pictureOrigin } from '@/settings';
import { imageRequestHeaders } from './imageRequestHeaders';

export const defaultAvatarUrl = `${pictureOrigin}/avatar.png`;
export const defaultAvatarSource = { uri: defaultAvatarUrl, headers: imageRequestHeaders };
export const NFT_IMAGE_UNAVAILABLE_SOURCE = {
  uri: `${pictureOrigin}/nft.png`,
  headers: imageRequestHeaders,
};

export const IMAGE_EMBED_MAX_DIMENSIONS = { width: 2000, height: 2000, size: 1_000_000 };
export const quibImageThumbnailHeight = 210;
export const createQuibAvatarDiameter = 40;
export const defaultThumbnailDiameter = 48;

type ResizeOptions = {
  /** In pixels. */
  w?: number;
  h?: number;
  isStill?: boolean;
  isLowQuality?: boolean;
};

/** The URL of the resized image, or the original URL if the image service can't resize it. */
export const resizedImageUrl = (url: string, { w, h, isStill, isLowQuality }: ResizeOptions) => {
  if (!isAbsoluteUrl(url) || url.startsWith(`${imageResizePrefix}/`)) return url;
  const options = [
    w && `w=${Math.round(w)}`,
    h && `h=${Math.round(h)}`,
    `fit=${w && h ? 'cover' : 'scale-down'}`,
    'f=auto',
    isStill && 'anim=false',
    isLowQuality && 'q=60',
  ];
  return `${imageResizePrefix}/${options.filter(Boolean).join(',')}/${url}`;
};

export const getSpecificallySizedImageUrl = ({
  staticRaster,
  w,
  h,
}: {
  staticRaster: string;
  w?: number;
  h?: number;
}) => resizedImageUrl(staticRaster, { w, h });

/** The image URL for a width in points at the screen's pixel density. */
export const getCloudflareImageUrl = ({ url, windowWidth }: { url: string; windowWidth: number }) =>
  resizedImageUrl(url, { w: PixelRatio.getPixelSizeForLayoutSize(windowWidth) });

/** The image service can't handle longer URLs. */
const maxResizableUrlLength = 250;

export const displayImageUrl = ({
  url,
  width,
  loadDirectly,
}: {
  url: string;
  width: number;
  loadDirectly?: boolean;
}) =>
  loadDirectly || url.length > maxResizableUrlLength
    ? url
    : getCloudflareImageUrl({ url, windowWidth: width });

/** Avatars are small and numerous, so each is loaded at twice its diameter on every screen density. */
export const avatarImageUrl = ({
  url,
  diameter,
  isStill,
}: {
  url: string;
  diameter: number;
  isStill: boolean;
}) =>
  url.length > maxResizableUrlLength
    ? url
    : resizedImageUrl(url, { w: diameter * 2, h: diameter * 2, isStill });

/** The URL that a full-width image will request, so that a prefetch hits the same cache entry. */
export const wrapWithImageCdnForPrefetching = ({ url }: { url: string }) =>
  displayImageUrl({ url, width: Dimensions.get('window').width });

export type Media = { staticRaster: string; width?: number; height?: number; mimeType?: string };

export const getImageAspectRatio = ({ w, h }: { w?: number; h?: number }) =>
  w && h && w > 0 && h > 0 ? w / h : 1;

export const processMediasForRendering = ({
  medias,
  pixelDensity,
  blockAnimated,
  useLowQualityImages,
}: {
  medias: Media[];
  pixelDensity: number;
  blockAnimated?: boolean;
  useLowQualityImages?: boolean;
}) => {
  const windowWidth = Dimensions.get('window').width;
  return medias.map(({ staticRaster, width, height, mimeType }) => ({
    original: staticRaster,
    thumbnail: resizedImageUrl(staticRaster, {
      w: Math.min(width || windowWidth, windowWidth) * (useLowQualityImages ? 1 : pixelDensity),
      isStill: blockAnimated || useLowQualityImages,
      isLowQuality: useLowQualityImages,
    }),
    aspectRatio: getImageAspectRatio({ w: width, h: height }),
    width,
    mimeType,
  }));
};
