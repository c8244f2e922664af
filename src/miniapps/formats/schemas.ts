import * as v from 'valibot';

/** The formats that the app, the backend, mini apps and their servers share. */

const text = (maxLength: number) => v.pipe(v.string(), v.maxLength(maxLength));
const texts = v.array(v.string());

export const secureUrlSchema = v.pipe(
  v.string(),
  v.url(),
  v.startsWith('https://', 'Must be an https url'),
  v.maxLength(512),
);
export const frameNameSchema = text(32);
export const buttonTitleSchema = text(32);
export const hexColorSchema = v.pipe(
  v.string(),
  v.regex(
    /^#([\da-f]{3}|[\da-f]{6})$/i,
    'Invalid hex color code. It should be in the format #RRGGBB or #RGB.',
  ),
);

const splash = {
  splashImageUrl: v.optional(secureUrlSchema),
  splashBackgroundColor: v.optional(hexColorSchema),
};

/** Each field is base64url; the signed message is the header, a full stop and the payload. */
export const encodedJsonVellomireSignatureSchema = v.object({
  header: v.string(),
  payload: v.string(),
  signature: v.string(),
});

export const jsonVellomireSignatureHeaderSchema = v.object({
  zun: v.number(),
  type: v.picklist(['app_key', 'custody']),
  key: v.pipe(v.string(), v.startsWith('0x')),
});

export const domainFrameConfigSchema = v.object({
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

export const actionLaunchFrameSchema = v.object({
  type: v.literal('launch_frame'),
  name: frameNameSchema,
  url: secureUrlSchema,
  ...splash,
});
export const actionSchema = v.variant('type', [actionLaunchFrameSchema]);
export const buttonSchema = v.object({ title: buttonTitleSchema, action: actionSchema });

/** What a page publishes about itself so that links to it show as a card. */
export const frameEmbedNextSchema = v.object({
  version: v.literal('next'),
  imageUrl: secureUrlSchema,
  button: buttonSchema,
});

export const safeParseFrameEmbed = (value: unknown) => v.safeParse(frameEmbedNextSchema, value);

export const notificationDetailsSchema = v.object({ url: v.string(), token: v.string() });

export const eventFrameAddedSchema = v.object({
  event: v.literal('frame_added'),
  notificationDetails: v.optional(notificationDetailsSchema),
});
export const eventFrameRemovedSchema = v.object({ event: v.literal('frame_removed') });
export const eventNotificationsEnabledSchema = v.object({
  event: v.literal('notifications_enabled'),
  notificationDetails: notificationDetailsSchema,
});
export const notificationsDisabledSchema = v.object({ event: v.literal('notifications_disabled') });

export const serverEventSchema = v.variant('event', [
  eventFrameAddedSchema,
  eventFrameRemovedSchema,
  eventNotificationsEnabledSchema,
  notificationsDisabledSchema,
]);

export type ServerEvent = v.InferOutput<typeof serverEventSchema>;

export const sendNotificationRequestSchema = v.object({
  notificationId: text(128),
  title: text(32),
  body: text(128),
  targetUrl: secureUrlSchema,
  tokens: v.pipe(texts, v.maxLength(100)),
});

export const sendNotificationResponseSchema = v.object({
  result: v.object({ successfulTokens: texts, invalidTokens: texts, rateLimitedTokens: texts }),
});
