/*
 * Draws the small icons of the direct quibs screens from a few shared path strings. Each exported
 * icon passes its props on to `Icon` and adds its own paths after them, so a caller can set the
 * size and colour but not the shape. Filled and outlined variants reuse the same strings in
 * different roles.
 */
import type { ColorValue } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Path, Svg } from '@/platform/svg';

type IconProps = { size?: number; fill?: ColorValue };

/** An icon on a 24×24 grid. `solid` is filled and `outline` only stroked. */
const Icon = ({ solid, outline, size = 16, fill }: IconProps & { solid?: string; outline: string }) => {
  const { colors } = useTheme();
  // One colour serves both fill and stroke, with the theme's muted colour as the default.
  const color = fill ?? colors.feedMutedIcon;
  // The stroke width is in grid units and scales with the icon: at the default size of 16, a width
  // of 2 is drawn as 2 × 16 / 24, about 1.3. Screen readers skip the icon, so its button needs a
  // label of its own.
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
    >
      {solid && <Path d={solid} fill={color} />}
      <Path d={outline} />
    </Svg>
  );
};

/**
 * Each of these pieces starts with an absolute `M`, so they can be joined in one string without a
 * line being drawn between them.
 */
const pinHead = 'M8 3h8l-1 2v5l3 4v1H6v-1l3-4V5z';
const pinNeedle = 'M12 15v7';
const bell = 'M6 9a6 6 0 0 1 12 0v4l2 4H4l2-4z';
const clapper = 'M10 21h4';
const slash = 'M3 3l18 18';
/**
 * A circle made of two half arcs of radius 9, from the top at 12,3 down by 18 and back up. Its
 * centre is 12,12.
 */
const ring = 'M12 3a9 9 0 1 0 0 18a9 9 0 1 0 0-18z';

export const InboxPinnedIcon = (props: IconProps) => <Icon {...props} solid={pinHead} outline={pinNeedle} />;
export const InboxPinnedIconEmpty = (props: IconProps) => <Icon {...props} outline={pinHead + pinNeedle} />;
export const InboxPinnedSlashIcon = (props: IconProps) => (
  <Icon {...props} outline={pinHead + pinNeedle + slash} />
);
export const InboxMutedIcon = (props: IconProps) => (
  <Icon {...props} solid={bell} outline={clapper + slash} />
);
export const BellIcon = (props: IconProps) => <Icon {...props} outline={bell + clapper} />;
/**
 * The dot has radius 3 and spans 9 to 15, which centres it in the ring.
 */
export const MarkUnreadIcon = (props: IconProps) => (
  <Icon {...props} solid="M12 9a3 3 0 1 0 0 6a3 3 0 1 0 0-6z" outline={ring} />
);
export const MarkReadIcon = (props: IconProps) => <Icon {...props} outline={`${ring}M8 12.5l3 3l5-6`} />;
export const RequestsIcon = (props: IconProps) => (
  <Icon
    {...props}
    outline="M5 4h14a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H8l-5 4V6a2 2 0 0 1 2-2zM12 7.5v6M9 10.5h6"
  />
);
export const DeliveredIcon = (props: IconProps) => <Icon {...props} outline="M4 13l5 5L20 7" />;
/**
 * The second tick repeats the long stroke of the first, moved right by 6: from 6.5–17 to 12.5–23.
 * Its short stroke is cut to a stub, so that it doesn't cross the first tick.
 */
export const ReadIcon = (props: IconProps) => <Icon {...props} outline="M1.5 13l5 5L17 7M11.5 17l1 1L23 7" />;
export const AddMembersIcon = (props: IconProps) => (
  <Icon
    {...props}
    outline="M9 4a4 4 0 1 0 0 8a4 4 0 1 0 0-8zM2 21v-1a5 5 0 0 1 5-5h4a5 5 0 0 1 5 5v1M19 8v6M16 11h6"
  />
);
