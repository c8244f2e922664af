/*
 * Defines the valibot schemas for a domain's manifest and for the events about adding, removing
 * and notifying, and derives the matching types from them. Small text, URL and colour formats are
 * the parts from which the larger objects are built, so a changed limit reaches the objects that
 * use it.
 */
import * as v from 'valibot';

/** The formats that the app, the backend, mini apps and their servers share. */

const text = (maxLength: number) => v.pipe(v.string(), v.maxLength(maxLength));

export const secureUrlSchema = v.pipe(
  v.string(),
  v.url(),
  v.startsWith('https://', 'Must be an https url'),
  v.maxLength(512),
);
/**
 * The limit counts UTF-16 units, so an emoji can take two or more of the 32.
 */
const frameNameSchema = text(32);
const buttonTitleSchema = text(32);
export const hexColorSchema = v.pipe(
  v.string(),
  v.regex(
    /^#([\da-f]{3}|[\da-f]{6})$/i,
    'Invalid hex color code. It should be in the format #RRGGBB or #RGB.',
  ),
);

/**
 * Both fields are optional on their own; the object is spread into a schema's entries and is no
 * schema itself.
 */
const splash = {
  splashImageUrl: v.optional(secureUrlSchema),
  splashBackgroundColor: v.optional(hexColorSchema),
};

/** Each field is base64url; the signed message is the header, a full stop and the payload. */
const encodedJsonVellomireSignatureSchema = v.object({
  header: v.string(),
  payload: v.string(),
  signature: v.string(),
});

/**
 * Describes the header after its base64url text has been decoded and parsed. The key is checked
 * for its prefix only, not for length or hex digits.
 */
export const jsonVellomireSignatureHeaderSchema = v.object({
  zun: v.number(),
  type: v.picklist(['app_key', 'custody']),
  key: v.pipe(v.string(), v.startsWith('0x')),
});

const domainFrameConfigSchema = v.object({
  version: v.picklist(['0.0.0', '0.0.1', '1', 'next']),
  name: frameNameSchema,
  iconUrl: secureUrlSchema,
  homeUrl: secureUrlSchema,
  imageUrl: v.optional(secureUrlSchema),
  buttonTitle: v.optional(buttonTitleSchema),
  ...splash,
  webhookUrl: v.optional(secureUrlSchema),
});

/** What a mini app's domain serves at "/.well-known/vellomire.json". */
export const domainManifestSchema = v.object({
  accountAssociation: encodedJsonVellomireSignatureSchema,
  frame: v.optional(domainFrameConfigSchema),
});

export type DomainManifest = v.InferOutput<typeof domainManifestSchema>;

const notificationDetailsSchema = v.object({ url: v.string(), token: v.string() });

const eventFrameAddedSchema = v.object({
  event: v.literal('frame_added'),
  notificationDetails: v.optional(notificationDetailsSchema),
});
const eventFrameRemovedSchema = v.object({ event: v.literal('frame_removed') });
/**
 * Details are required here, while frame_added may come without them.
 */
const eventNotificationsEnabledSchema = v.object({
  event: v.literal('notifications_enabled'),
  notificationDetails: notificationDetailsSchema,
});
const notificationsDisabledSchema = v.object({ event: v.literal('notifications_disabled') });

/**
 * The event name picks the one schema to apply, so each name may occur only once in this list.
 */
export const serverEventSchema = v.variant('event', [
  eventFrameAddedSchema,
  eventFrameRemovedSchema,
  eventNotificationsEnabledSchema,
  notificationsDisabledSchema,
]);

export type ServerEvent = v.InferOutput<typeof serverEventSchema>;
