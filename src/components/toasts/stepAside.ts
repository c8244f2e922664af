import { sizes } from '@/components/theme/sizes';

export type Area = { left: number; right: number; top: number; bottom: number };

const gap = sizes.s3;

const getRise = (toasts: Area, areas: Area[], ceiling: number) => {
  const height = toasts.bottom - toasts.top;
  const lowestFirst = areas
    .filter(({ left, right }) => left < toasts.right && right > toasts.left)
    // Nothing fits above a sheet as tall as the screen. What matters in it has areas of its own.
    .filter(({ top }) => top - gap - height >= ceiling)
    .sort((one, other) => other.bottom - one.bottom);
  let { bottom } = toasts;
  for (const area of lowestFirst) {
    if (area.top < bottom + gap && area.bottom > bottom - height) bottom = area.top - gap;
  }
  return toasts.bottom - bottom;
};

const upsideDown = ({ left, right, top, bottom }: Area) => ({ left, right, top: -bottom, bottom: -top });

/**
 * How far down toasts have to move to cover none of the areas. Those at the bottom move up instead, by a negative
 * distance. None go beyond the limit.
 */
export const stepAside = (placement: 'top' | 'bottom', toasts: Area, areas: Area[], limit: number) =>
  placement === 'top'
    ? getRise(upsideDown(toasts), areas.map(upsideDown), -limit)
    : 0 - getRise(toasts, areas, limit);
