import { hmac } from '@noble/hashes/hmac';
import { sha512 } from '@noble/hashes/sha2';
import { utf8ToBytes } from '@noble/hashes/utils';
import { yieldToEvents } from '@/utilities/scheduling';

const rounds = 2048;
/** A frame, in milliseconds. */
const sliceDuration = 16;

/**
 * The seed of a recovery phrase: PBKDF2 as BIP-39 defines it. A slow phone takes a second, and the library's own
 * asynchronous version never yields to events.
 */
export const derivePhraseSeed = async (phrase: string) => {
  const keyed = hmac.create(sha512, utf8ToBytes(phrase.normalize('NFKD')));
  const hash = (block: Uint8Array) => keyed.clone().update(block).digest();
  let block = hash(utf8ToBytes('mnemonic\x00\x00\x00\x01'));
  let seed = block;
  let sliceStart = Date.now();
  for (let round = 1; round < rounds; round += 1) {
    if (Date.now() - sliceStart >= sliceDuration) {
      await yieldToEvents();
      sliceStart = Date.now();
    }
    block = hash(block);
    seed = seed.map((byte, index) => byte ^ (block[index] ?? 0));
  }
  return seed;
};
