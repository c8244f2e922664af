/*
 * Puts the launch tool and the embed preview on one page.
 */
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { ToolPage } from '../DevTools/toolParts';
import { FrameEmbed } from './FrameEmbed';
import { LaunchFrame } from './LaunchFrame';

/**
 * Route params prefill the fields and take precedence over remembered text; a param that is left
 * out lets the text stored by an earlier use come back.
 */
const Playground = ({ route: { params } }: ScreenProps<'DevToolsFrames'>) => (
  <ToolPage>
    <LaunchFrame
      url={params.frameUrl}
      splashImageUrl={params.frameSplashImageUrl}
      splashBackgroundColor={params.frameSplashBackgroundColor}
    />
    <Divider marginVertical="slim" />
    <FrameEmbed url={params.frameEmbedUrl} />
  </ToolPage>
);

export const DevToolsFramesScreen = buildScreen({ name: 'DevToolsFrames' }, Playground);
