/*
 * Draws one row of the zint ledger: a picture, a title with its age, a signed amount and, where
 * there are any, a description and buttons. `ledgerRow` decides what the row says by turning the
 * transaction into plain data; the components here draw that data and carry out its actions. The
 * picture leads to a profile when the row has a user, and an action finds its label and icon
 * through its `type`. A transaction that `ledgerRow` can't describe draws nothing.
 */
import { StyleSheet, View } from 'react-native';
import { AmpEvent, SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ZintTransaction } from '@/api/records/ZintTransaction';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { useNavigationMethods, usePush } from '@/routing/useNavigationMethods';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { formatNumber } from '@/utilities/numbers';
import { resolveUsername } from '@/utilities/userNames';
import { useTimeText } from '@/utilities/useTimeText';
import { type LedgerAction, type LedgerRow, ledgerRow, ledgerTime } from './ledgerRow';

/**
 * Shared by the avatar, the image and the radius of the circle, which is half of it, so that the
 * three stay in step.
 */
const pictureSize = 32;
/**
 * Adds 6 on each side, so a picture or button 32 high answers to presses over a height of 44.
 */
const slop = { top: 6, bottom: 6, left: 6, right: 6 };

/**
 * A user wins over an image: when `user` is set, the row's `imageUrl`, `imageStyle` and `chain`
 * are not used.
 */
const Picture = ({ row: { user, imageUrl, imageStyle, chain } }: { row: LedgerRow }) => {
  const { atoms } = useTheme();
  const push = usePush();
  if (user)
    return (
      <Press
        accessibilityLabel={`Profile of ${resolveUsername(user)}`}
        hitSlop={slop}
        pressedStyle={styles.pressed}
        onPress={() => push('User', { zun: user.zun, username: user.username })}
      >
        <Avatar pfpUrl={user.pfp?.url} diameter={pictureSize} />
      </Press>
    );
  // `||` rather than `??`, so that an empty address also gives the placeholder. Only 'circle'
  // makes the picture round; 'square' and a missing style both get the theme's rounded corners.
  return (
    <View>
      <RemoteImage
        uri={imageUrl || NFT_IMAGE_UNAVAILABLE_SOURCE.uri}
        fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
        width={pictureSize}
        height={pictureSize}
        contentFit="cover"
        shouldFadeIn={false}
        containerStyle={[
          styles.picture,
          atoms.border,
          imageStyle === 'circle' ? styles.circle : atoms.rounded,
        ]}
      />
      {!!chain && <ChainImage chain={chain} style={styles.chain} />}
    </View>
  );
};

/**
 * Keyed by the `type` of a `LedgerAction`. A new type needs an entry here and a branch in `press`,
 * whose last `else` handles replies.
 */
const buttons = {
  open: { label: 'Open in Browser', icon: 'link-external' },
  viewQuib: { label: 'View quib', icon: 'note' },
  reply: { label: 'Reply', icon: 'reply' },
};

const ActionButton = ({ action }: { action: LedgerAction }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { navigate, push } = useNavigationMethods();
  const openUrl = usePossiblyNavigateOrOpenUrl();
  const { label, icon } = buttons[action.type];

  // Each test of `action.type` narrows the union, which is what lets a branch read the fields of
  // its own action.
  const press = () => {
    if (action.type === 'open') {
      trackEvent(AmpEvent.ClickMintOpenInBrowser);
      openUrl({ url: action.url });
    } else if (action.type === 'viewQuib') {
      trackEvent(SharedAmpEvent.ClickViewTippedQuib);
      push('Quib', { quibHash: action.quibHash });
    } else {
      trackEvent(AmpEvent.ClickTipReplyWithDirectQuib);
      // `ledgerRow` offers a reply only on a gift that was received, so `from` is the other person
      // and `to` is the viewer. The id is built from both of them.
      const conversationId = buildNonGroupConversationId({
        participantZuns: [action.from.zun, action.to.zun],
      });
      navigate('PlaintextDirectQuibsConversation', {
        conversationId,
        counterParty: action.from,
        create: true,
      });
    }
  };

  return (
    <Press
      accessibilityLabel={label}
      hitSlop={slop}
      onPress={press}
      style={[styles.button, { borderColor: colors.borderDefault }]}
    >
      <Octicons name={icon} size={16} color={colors.textFaint} />
      <Text2 size="sm" color="muted">
        {label}
      </Text2>
    </Press>
  );
};

export const ZintsTransaction = ({ transaction }: { transaction: ZintTransaction }) => {
  const { colors, atoms } = useTheme();
  // Stands before the early return because hooks must run in the same order on every render. It
  // passes a function and not a finished text, so that the age can be worked out again as time
  // passes.
  const age = useTimeText(() => ledgerTime(transaction.timestamp));
  const row = ledgerRow(transaction);
  if (!row) return null;
  // Kinds without actions may leave the field out, hence the default; the length check below then
  // avoids an empty line with its margin. No row holds two actions of one type, so the type can
  // serve as the key. The sign and colour of the amount follow `incomingTransaction` and not the
  // transaction's `type`: an amount of 1,000 reads "+1,000" or "-1,000".
  const { title, description, incomingTransaction, actions = [] } = row;
  return (
    <View style={[styles.row, atoms.borderB]}>
      <Picture row={row} />
      <View style={styles.texts}>
        <View style={styles.titleLine}>
          <View style={styles.title}>
            <Text2 numberOfLines={2}>{title}</Text2>
            <Text2 size="xs" color="faint">
              {age}
            </Text2>
          </View>
          <Text2
            weight="medium"
            style={{ color: incomingTransaction ? colors.textRequib : colors.textMuted }}
          >
            {`${incomingTransaction ? '+' : '-'}${formatNumber(transaction.content.amount)}`}
          </Text2>
        </View>
        {!!description && (
          <Text2 size="sm" color="muted">
            {description}
          </Text2>
        )}
        {actions.length > 0 && (
          <View style={styles.actions}>
            {actions.map(action => (
              <ActionButton key={action.type} action={action} />
            ))}
          </View>
        )}
      </View>
    </View>
  );
};

/**
 * The title may shrink and takes at most 80% of its line, which keeps room for the amount. The
 * buttons share their line equally through `flex: 1`.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s3,
  },
  pressed: { opacity: 0.5 },
  picture: { width: pictureSize, height: pictureSize, overflow: 'hidden' },
  circle: { borderRadius: pictureSize / 2 },
  chain: { position: 'absolute', right: -2, bottom: -2, width: 12, height: 12 },
  texts: { flex: 1, gap: sizes.s1 },
  titleLine: { flexDirection: 'row', justifyContent: 'space-between', gap: sizes.s2 },
  title: { flexShrink: 1, maxWidth: '80%' },
  actions: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s1 },
  button: {
    flex: 1,
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s2,
    borderWidth: 1,
    borderRadius: 16,
  },
});
