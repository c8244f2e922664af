/*
 * Describes the groups that come from mini apps. A lone notice and a featured frame launch the
 * frame when tapped, while a group of several notices opens the list of them. Launching needs a
 * config and a context, which are built while describing and kept in the `tap` closure until the
 * press. Fields that a row depends on go through `need`, whose throw makes `describeGroup` leave
 * the group out.
 */
import type { NotificationPreviewItem } from '@/api/records/NotificationGroupRecord';
import { FrameEmbedNext } from '@/components/miniApps/FrameEmbedNext';
import { configOfFrame } from '@/components/miniApps/useLaunchFrame';
import { octicon } from '../rows/icons';
import type { Row } from '../rows/row';
import { type Describers, need, openItems } from './reading';

const launcher = { type: 'launcher' } as const;

/** One notice from a mini app, in a tab or in an expanded group. */
export const describeFrameNotice = ({ content, timestamp }: NotificationPreviewItem): Row => {
  const frame = need(content.frame);
  const { domain, name, author } = frame;
  const { notificationId = '', body = '' } = content;
  const title = need(content.title);
  // The order counts: `url` comes after the spread, so the notice's own target replaces whatever
  // address the frame's config holds.
  const config = { ...configOfFrame(frame), url: need(content.targetUrl) };
  const context = { type: 'notification', notification: { notificationId, title, body } } as const;
  return {
    icon: { frameIconUrl: frame.iconUrl },
    heading: title,
    timestamp,
    body,
    tap: ({ launchFrame }) => launchFrame({ config, context, author }),
    trackingProps: { domain, name },
  };
};

export const miniAppGroups = {
  'frame-generic': ({ group, content }) => {
    // The number of preview items decides here, while the heading below shows `totalItemCount`. An
    // empty list gets past this test, but then the content has no frame and the next `need`
    // throws.
    if (group.previewItems.length === 1) return describeFrameNotice(need(group.previewItems[0]));
    const { domain, name, iconUrl } = need(content.frame);
    return {
      icon: { frameIconUrl: iconUrl },
      heading: `${group.totalItemCount} updates from ${name}`,
      hasChevron: true,
      tap: openItems(group, name),
      trackingProps: { domain, name },
      trackAsGroup: true,
    };
  },

  'featured-frame': ({ content }) => {
    const frame = need(content.frame);
    const { domain, name, author } = frame;
    const config = configOfFrame(frame);
    // `||` rather than `??`, so that an empty string also falls through: from the image to the
    // splash image, and from the button's title to "Launch".
    const frameEmbed = {
      version: 'next',
      imageUrl: frame.imageUrl || frame.splashImageUrl || '',
      button: { title: frame.buttonTitle || 'Launch', action: { type: 'launch_frame', ...config } },
    } as const;
    return {
      icon: octicon('blue', 'star-fill', 18),
      heading: 'Featured Frame',
      card: (
        <FrameEmbedNext
          frameEmbed={{ frameUrl: need(frame.homeUrl), frameEmbed, author }}
          context={launcher}
        />
      ),
      // The same launcher context and config serve the row and the card's button, except that here
      // no notification is passed along.
      tap: ({ launchFrame }) => launchFrame({ config, context: launcher, author }),
      trackingProps: { domain, name },
    };
  },
} satisfies Describers;
