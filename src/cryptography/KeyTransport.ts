import { sha256 } from '@noble/hashes/sha2';
import { bytesToHex, randomBytes } from '@noble/hashes/utils';
import { syncChannelTexts } from '@/api/devices/signedTexts';
import type { SyncChannelCaller, SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import { base64ToText, textToBase64 } from '@/utilities/base64';
import { UnexpectedStateError } from './errors';
import type { VellomireEphemeralPrivateKey, VellomireSymmetricKey } from './keyHandles';
import type { Ciphertext } from './records';
import type { WithKeyStore } from './VellomireCryptographyKeyStore';

type Content =
  | { type: 'PublicKey'; base64PublicKey: string }
  | { type: 'SymmetricKey'; confirmation: string }
  | { type: 'EncryptedString'; ciphertext: Ciphertext };

/** The device on the other side, whose request has been received. */
export type KeyAgreement = { peerPublicKey: string };

type Channel = {
  /** Anybody who knows a channel's id can ask, so only a confirmation tells which of these is the peer. */
  requesters: Set<string>;
  confirmed?: KeyAgreement & { transportKey: VellomireSymmetricKey };
};

const hashOf = (message: string) => bytesToHex(sha256(message));

const contentOf = ({ message }: SyncChannelMessage): Content | undefined => {
  try {
    return JSON.parse(base64ToText(message)) ?? undefined;
  } catch {
    return undefined;
  }
};

/** What a message claims to be; undefined when it can't be read. */
export const kindOf = (message: SyncChannelMessage) => contentOf(message)?.type;

/**
 * Agrees on a key with another device over a sync channel, and encrypts with it. Both sides derive the key from
 * their agreement keys and the channel's id, so it never travels. The relay isn't trusted: every message's
 * signature is checked here.
 */
export class KeyTransport {
  private readonly channels = new Map<string, Channel>();

  constructor(
    private readonly keys: WithKeyStore & { ecTransportAgreementKey: VellomireEphemeralPrivateKey },
  ) {}

  get base64PublicKey() {
    return this.keys.ecTransportAgreementKey.base64PublicKey;
  }

  private channelOf(channelId: string) {
    const channel = this.channels.get(channelId) ?? { requesters: new Set() };
    this.channels.set(channelId, channel);
    return channel;
  }

  private async sign(channelId: string, text: string): Promise<SyncChannelCaller> {
    const { base64Signature } = await this.keys.ecTransportAgreementKey.signMessage(text);
    return { channelId, base64PublicKey: this.base64PublicKey, base64Signature };
  }

  private async write(channelId: string, content: Content): Promise<SyncChannelMessage> {
    // Without the nonce, a repeated message would have the hash of one that is already marked read.
    const message = textToBase64(JSON.stringify({ ...content, nonce: bytesToHex(randomBytes(16)) }));
    const messageHash = hashOf(message);
    return {
      ...(await this.sign(channelId, syncChannelTexts.post(channelId, messageHash))),
      message,
      messageHash,
    };
  }

  /** The content of another device's message, if that device really wrote it for this channel. */
  private async read(message: SyncChannelMessage) {
    const content = contentOf(message);
    if (!content || message.base64PublicKey === this.base64PublicKey) return undefined;
    const author = await this.keys.keyStore.parsePublicKey(message.base64PublicKey).catch(() => undefined);
    const text = syncChannelTexts.post(message.channelId, hashOf(message.message));
    return (await author?.verifySignature(text, message.base64Signature)) ? content : undefined;
  }

  private async deriveTransportKey(channelId: string, peerPublicKey: string) {
    const { keyStore, ecTransportAgreementKey } = this.keys;
    const inputKey = await ecTransportAgreementKey.deriveKey({
      counterpartyPublicKey: { base64PublicKey: peerPublicKey },
    });
    const info = ['sync-channel', channelId, ...[this.base64PublicKey, peerPublicKey].sort()].join(':');
    const transportKey = await keyStore.deriveKey({ derivationMode: 'HKDF_SHA256', inputKey, info });
    await keyStore.deleteSymmetricKey(inputKey);
    return transportKey;
  }

  generateSyncChannelGetParams(channelId: string) {
    return this.sign(channelId, syncChannelTexts.read(channelId));
  }

  async generateSetMessageReadParams(channelId: string, messageHash: string) {
    return { ...(await this.sign(channelId, syncChannelTexts.mark(channelId, messageHash))), messageHash };
  }

  initiateKeyAgreement(channelId: string) {
    return this.write(channelId, { type: 'PublicKey', base64PublicKey: this.base64PublicKey });
  }

  /** Resolves to undefined for anything but a genuine request. */
  async receiveKeyAgreementRequest(message: SyncChannelMessage): Promise<KeyAgreement | undefined> {
    const content = await this.read(message);
    if (content?.type !== 'PublicKey' || content.base64PublicKey !== message.base64PublicKey)
      return undefined;
    this.channelOf(message.channelId).requesters.add(content.base64PublicKey);
    return { peerPublicKey: content.base64PublicKey };
  }

  /** The sender settles on its peer and returns the confirmation to post. The receiver waits for that one. */
  async confirmKeyAgreement(channelId: string, { peerPublicKey }: KeyAgreement, sender: boolean) {
    if (!sender) return undefined;
    const transportKey = await this.deriveTransportKey(channelId, peerPublicKey);
    this.channelOf(channelId).confirmed = { peerPublicKey, transportKey };
    return this.write(channelId, {
      type: 'SymmetricKey',
      confirmation: await transportKey.generateConfirmationValue(),
    });
  }

  private async receiveConfirmation(
    { channelId, base64PublicKey: peerPublicKey }: SyncChannelMessage,
    confirmation: string,
  ) {
    const channel = this.channelOf(channelId);
    if (channel.confirmed || !channel.requesters.has(peerPublicKey)) return;
    const transportKey = await this.deriveTransportKey(channelId, peerPublicKey);
    if (await transportKey.compareConfirmationValue(confirmation))
      channel.confirmed = { peerPublicKey, transportKey };
    else await this.keys.keyStore.deleteSymmetricKey(transportKey);
  }

  /** Takes a confirmation, or decrypts a payload of the peer to base64. Anything else gives undefined. */
  async handleSyncMessage(message: SyncChannelMessage) {
    const content = await this.read(message);
    if (content?.type === 'SymmetricKey') await this.receiveConfirmation(message, content.confirmation);
    if (content?.type !== 'EncryptedString' || !this.isFromPeer(message)) return undefined;
    return this.getTransportKey(message.channelId)?.decrypt({ ciphertext: content.ciphertext });
  }

  /** Whether a message names the confirmed peer as its author. */
  isFromPeer({ channelId, base64PublicKey }: SyncChannelMessage) {
    const confirmed = this.channels.get(channelId)?.confirmed;
    return !!confirmed && confirmed.peerPublicKey === base64PublicKey;
  }

  /** Rejects unless this very channel has a confirmed key: one from an earlier pairing belongs to someone else. */
  async encryptString(channelId: string, text: string) {
    const transportKey = this.getTransportKey(channelId);
    if (!transportKey) throw new UnexpectedStateError('the channel has no confirmed key');
    const ciphertext = await transportKey.encrypt({ base64Plaintext: textToBase64(text) });
    return this.write(channelId, { type: 'EncryptedString', ciphertext });
  }

  /** The confirmed key of a channel or, without an id, of any channel. */
  getTransportKey(channelId?: string) {
    const channels = channelId === undefined ? [...this.channels.values()] : [this.channels.get(channelId)];
    return channels.findLast(channel => channel?.confirmed)?.confirmed?.transportKey;
  }

  async resetKeyTransport() {
    const channels = [...this.channels.values()];
    this.channels.clear();
    for (const { confirmed } of channels)
      if (confirmed) await this.keys.keyStore.deleteSymmetricKey(confirmed.transportKey);
  }
}
