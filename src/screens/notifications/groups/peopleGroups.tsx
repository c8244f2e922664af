/*
 * Describes the groups about people: followers, people nearby, an invitee who joined, and a
 * payment. The rows are built from the group's actors with the heading, link and opening helpers
 * of `reading`, and a group without any actor is dropped because `actorsOf` throws. Taps and
 * buttons hold functions that receive the actions at press time, so the describers themselves call
 * no hooks.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { DollarCircleIcon } from '@/components/glyphs/DollarCircleIcon';
import { MapMarkerIcon } from '@/components/glyphs/MapMarkerIcon';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { formatCents } from '@/utilities/dollars';
import { getTransactionExplorerUrl } from '@/wallet/chains';
import { ionicon, octicon } from '../rows/icons';
import type { RowButton } from '../rows/row';
import { actorHeading, actorsOf, type Describers, need, openActors, openUser, userLink } from './reading';

const paymentChainId = '8453';

/** The amount is in millionths of a dollar. Undefined unless it is a whole number. */
const paymentCents = (amount: string) =>
  /^\d+$/.test(amount) ? Number(BigInt(amount) / 10_000n) : undefined;

export const peopleGroups = {
  follow: ({ group }) => ({
    icon: ionicon('blue', 'person-add-outline'),
    ...actorHeading(group, ['followed you']),
    tap: openActors(group),
  }),

  nearby: ({ group, content }) => {
    // A place without a description drops the group. The text is used three times: in the
    // predicate, behind the "others" link, and in the tap, so that both ways into the list of
    // actors pass it on.
    const locationDescription = need(content.location?.description);
    const verb = group.previewItems.length === 1 ? 'is' : 'are';
    return {
      icon: { variant: 'brown', glyph: color => <MapMarkerIcon size={20} color={color} /> },
      ...actorHeading(group, [`${verb} now in ${locationDescription}`], { locationDescription }),
      tap: openActors(group, locationDescription),
    };
  },

  'invitee-signed-up': ({ group }) => {
    // `actorsOf` gives at least one user or throws, so the invitee is defined. Further actors are
    // ignored.
    const [invitee] = actorsOf(group);
    return {
      icon: octicon('blue', 'person'),
      heading: [
        userLink(invitee, { type: group.type, action: 'invitee' }),
        ' just joined',
        { text: ' — tap to say 👋!', isMuted: true },
      ],
      // Returning the promise lets `usePerformPress` wait for the wave and report its failure.
      tap: ({ trackEvent, wave }) => {
        trackEvent(SharedAmpEvent.PressTapToWaveInviterNotification);
        return wave(invitee);
      },
    };
  },

  'payment-received': ({ group, content, viewerZun }) => {
    const { type } = group;
    // The amount is divided as a `BigInt`, which drops the remainder: "1239999" gives 123 cents,
    // and "9999" gives 0, which `need` lets through. An amount such as "1.5" fails the pattern and
    // gives undefined, so `need` throws in the heading and the group isn't shown.
    const { amount, transactionHash: hash } = need(content.payment);
    const avatars = actorsOf(group);
    const [payer] = avatars;
    // Built like the id in `useWave`, with the other person before the viewer, so that both lead
    // to the same conversation.
    const conversationId = buildNonGroupConversationId({ participantZuns: [payer.zun, viewerZun] });
    const buttons: RowButton[] = [
      {
        title: 'Message',
        size: 'sm',
        press: {
          click: { type, action: 'message' },
          // Nothing is sent before this opens, so `create` covers a conversation that doesn't
          // exist yet.
          action: ({ navigate }) =>
            navigate('PlaintextDirectQuibsConversation', {
              counterParty: payer,
              conversationId,
              create: true,
            }),
        },
      },
    ];
    // The hash is optional: without it, or without an explorer address for it, the row merely
    // lacks its "View" button.
    const explorerUrl = hash && getTransactionExplorerUrl({ hash, chainId: paymentChainId });
    if (explorerUrl)
      buttons.push({
        title: 'View',
        size: 'sm',
        variant: 'muted',
        iconRight: 'link-external',
        press: {
          click: { type, action: 'view transaction' },
          action: ({ openAddress }) => openAddress(explorerUrl),
        },
      });
    return {
      icon: { variant: 'blue', glyph: color => <DollarCircleIcon size={20} color={color} /> },
      avatars,
      heading: [
        userLink(payer, { type, action: 'author' }, 'navigate'),
        ` sent you ${formatCents(need(paymentCents(amount)))}`,
      ],
      buttons,
      tap: openUser(payer, 'navigate'),
    };
  },
} satisfies Describers;
