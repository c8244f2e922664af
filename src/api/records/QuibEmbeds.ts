import type { ChannelRecord } from './ChannelRecord';
import type { QuibRecord } from './QuibRecord';
import type { UserRecord } from './UserRecord';

/** The renditions of a stored image; versions "2" and "3" are current. */
export type MediaRecord = {
  version?: string;
  staticRaster?: string;
  width?: number;
  height?: number;
  mimeType?: string;
};

export type ImageEmbed = { url: string; sourceUrl?: string; media?: MediaRecord; alt?: string };

export type VideoEmbed = {
  sourceUrl: string;
  thumbnailUrl?: string;
  width?: number;
  height?: number;
  /** In milliseconds. */
  duration?: number;
};

export type FrameButton = {
  index: number;
  title: string;
  /** Absent counts as 'post'. */
  type?: 'post' | 'post_redirect' | 'link' | 'mint' | 'tx';
  target?: string;
  postUrl?: string;
};

type MintScaffoldContent = {
  assetChain: string;
  assetContractAddress: string;
  assetImageUrl?: string;
  assetName?: string;
  assetTokenId?: string;
};

/** What lets a mint or transaction button work inside the app. */
export type FrameScaffold =
  | { buttonIndex: number; type: 'mint'; content: MintScaffoldContent }
  | { buttonIndex: number; type: 'tx'; content: { target: string } };

/** A legacy interactive frame: an image with buttons handled by an external service. */
export type VellomireFrame = {
  frameUrl?: string;
  imageUrl?: string;
  /** Width to height, such as "1.91:1". */
  imageAspectRatio?: string;
  buttons?: FrameButton[];
  inputText?: string;
  postUrl?: string;
  state?: string;
  scaffolds?: FrameScaffold[];
};

/** What it takes to open a mini app by URL. */
export type MiniAppConfig = {
  url: string;
  name: string;
  splashImageUrl?: string;
  splashBackgroundColor?: string;
};

type MiniAppAction = ({ type: 'launch_frame' } & MiniAppConfig) | { type: 'view_token'; token?: string };

/** A mini app embedded through a link. */
export type MiniAppEmbed = {
  frameUrl?: string;
  frameEmbed?: {
    version?: string;
    imageUrl?: string;
    button?: { title?: string; action?: MiniAppAction };
  };
  /** "1:1" for a square image; anything else means 3:2. */
  imageAspectRatio?: string;
  author?: UserRecord;
};

/** The token that a page is about. */
export type OpenGraphNft = {
  chain: string;
  contractAddress: string;
  tokenId?: string;
  mediaUrl?: string;
  collectionName?: string;
};

export type OpenGraph = {
  url: string;
  sourceUrl?: string;
  domain?: string;
  title?: string;
  description?: string;
  image?: string;
  logo?: string;
  useLargeImage?: boolean;
  channel?: ChannelRecord;
  frame?: VellomireFrame;
  frameEmbedNext?: MiniAppEmbed;
  nft?: OpenGraphNft;
};

export type SwapToken = { address: string; chainId: number };
export type SwapIntent = { buy?: SwapToken; sell?: SwapToken };

export type TokenEmbed = {
  ca: string;
  ticker: string;
  chain: string;
  imageUrl?: string;
  swapIntent?: SwapIntent;
};

export type UrlEmbed = { openGraph: OpenGraph; token?: TokenEmbed };

export type GroupInviteEmbed = {
  inviteCode: string;
  imageUrl?: string;
  name: string;
  description?: string;
  numParticipants?: number;
};

/** The resolved links of a quib's text. */
export type QuibEmbeds = {
  images: ImageEmbed[];
  videos?: VideoEmbed[];
  urls: UrlEmbed[];
  quibs?: QuibRecord[];
  unknowns: { source: string }[];
  groupInvites?: GroupInviteEmbed[];
  processedQuibText?: string;
};

/** Where every kind of embed has to be considered, this makes a missing one a type error. */
export type EmbedLists = Required<Omit<QuibEmbeds, 'processedQuibText'>>;
