import type { ReactElement, ReactNode } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import type { OcticonName } from '@/components/glyphs/glyphSets';
import type { EventProperties } from '@/platform/productAnalytics';
import type { NotificationActions } from './NotificationActions';

export type Action = (actions: NotificationActions) => unknown;

/** `click` holds the properties of the "click notification" event that is sent first. */
export type RowPress = { click?: EventProperties; action?: Action };

/** A piece of a heading. Those that are objects are bold, unless they are muted. */
export type Run = string | { text: string; press?: RowPress; isMuted?: boolean };

export type NotificationIconVariant = 'blue' | 'brown' | 'red' | 'green' | 'purple' | 'yellow' | 'gray';

export type RowIcon = {
  variant: NotificationIconVariant;
  glyph: (color: string) => ReactNode;
  channelImageUrl?: string;
};

export type RowButton = {
  title: string;
  press: RowPress;
  variant?: 'normal' | 'muted';
  size?: 'xs' | 'sm';
  iconRight?: OcticonName;
};

/** A function gives a text that changes while it is on screen. */
export type ExcerptText = string | ((now: number) => string);

/** What a group's row shows, from top to bottom, and what it does. */
export type Row = {
  icon: RowIcon | { frameIconUrl: string | undefined };
  avatars?: UserRecord[];
  /** A text is a semibold title; runs make a sentence. */
  heading: string | Run[];
  /** Its age is at the right of the heading. */
  timestamp?: number;
  hasChevron?: boolean;
  /** Cut off after three lines. */
  excerpt?: ExcerptText;
  body?: string;
  bodyColor?: 'default' | 'muted';
  /** Looks like a link, and says what a tap on the row does. */
  hint?: string;
  card?: ReactElement;
  buttons?: RowButton[];
  tap?: Action;
  /** Added to the event of a tap. */
  trackingProps?: EventProperties;
  trackAsGroup?: boolean;
  /** The properties of the "view notification" event, if the row sends one. */
  shown?: EventProperties;
  offersSeeLessOften?: boolean;
};
