/*
 * Turns the query, the suggestions and the search results into the flat rows of the recipient
 * list, and settles how a target is labelled. An address is answered on its own, other text by the
 * search, and an empty query by the suggestions.
 */
import { isAddress } from 'viem/utils';
import type { UserRecord } from '@/api/records/UserRecord';
import type { ApiWalletSendTarget, WalletSendSuggestions } from '@/api/records/Wallet';
import { formatEthAddress } from '@/utilities/text';
import { resolveUsernameShort } from '@/utilities/userNames';

export type TargetRow = ApiWalletSendTarget | { type: 'header'; title: 'My verified addresses' | 'Recents' };

type Sources = {
  query: string;
  viewer: UserRecord;
  suggestions?: WalletSendSuggestions;
  results?: ApiWalletSendTarget[];
};

/**
 * A target of another type in the received data is dropped rather than drawn as if it were an
 * address.
 */
const isKnownKind = ({ type }: ApiWalletSendTarget) => type === 'user' || type === 'address';

/**
 * An empty or missing list gives no rows at all, so no header is left standing over nothing.
 */
const section = (
  title: 'My verified addresses' | 'Recents',
  targets: ApiWalletSendTarget[] = [],
): TargetRow[] => (targets.length ? [{ type: 'header', title }, ...targets.filter(isKnownKind)] : []);

/** `query` is trimmed. */
export const targetRows = ({ query, viewer, suggestions, results = [] }: Sources): TargetRow[] => {
  // Answered without the results, so an address can be chosen even if the search fails or finds
  // nothing.
  if (isAddress(query)) return [{ type: 'address', address: query }];
  // The search may be more lenient, but a wrong checksum means a typo.
  if (isAddress(query, { strict: false })) return [];
  if (query) return results.filter(isKnownKind);
  // The viewer's addresses become user targets, which is how a row recognizes them as the viewer's
  // own.
  const own = suggestions?.verifiedAddresses?.map(({ address }) => ({
    type: 'user' as const,
    user: viewer,
    address,
  }));
  return [...section('My verified addresses', own), ...section('Recents', suggestions?.recents)];
};

/**
 * Matches 0x and at least twenty word characters, so a cut or mistyped address gets the hint,
 * while "0xabc" gets the plain message.
 */
export const noMatchText = (query: string) =>
  /^0x\w{20,}$/i.test(query) ? "This isn't a valid address. Check it for typos." : 'No results found';

type NamedTarget = Extract<ApiWalletSendTarget, { type: 'user' }>;

/** False for the viewer, whose name wouldn't tell which of their addresses is meant. */
export const isNamed = (target: ApiWalletSendTarget, viewer: UserRecord): target is NamedTarget =>
  target.type === 'user' && target.user.zun !== viewer.zun;

export const targetLabel = (target: ApiWalletSendTarget, viewer: UserRecord) =>
  isNamed(target, viewer) ? resolveUsernameShort(target.user) : formatEthAddress(target.address ?? '');
