/*
 * Draws toasts: each component turns one toast into a ToastCard, and the map at the end ties a
 * toast type to its component and supplies the extra names of ToastType. Message, icon and press
 * handler either come from the toast, as in the generic and action kinds, or are fixed in the
 * component, so a message passed with a bookmark toast is not shown. Components that dismiss on
 * press do so through useToast, which means the nearest host.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { isWebAddress } from '@/platform/openableAddress';
import { useNavigate, usePush } from '@/routing/useNavigationMethods';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { ToastCard } from './ToastCard';
import type { Toast } from './toastList';
import { useToast } from './useToast';

const GenericToast = ({ id, message, data }: Toast) => {
  const { hide } = useToast();
  // Hiding comes first, so with a toast list as host, onClose runs before onClick. In the other
  // order, a new toast that onClick shows under the same id would be hidden at once.
  const press = () => {
    hide(id);
    data?.onClick?.();
  };
  return <ToastCard icon={data?.icon} mutedMessage={data?.mutedMessage} onPress={press} message={message} />;
};

const ShareSheetCopyToClipboardToast = () => <ToastCard message="Copied to clipboard" />;

const ShareSheetDirectQuibsToast = ({ message }: Toast) => {
  const { hideAll } = useToast();
  const navigate = useNavigate();
  // Clears the host's other toasts too, not just the pressed one.
  const press = () => {
    navigate('PlaintextDirectQuibs');
    hideAll();
  };
  return (
    <ToastCard icon={<Octicons name="check-circle" />} numberOfLines={1} onPress={press} message={message} />
  );
};

const QuibBookmarkedToast = () => {
  const push = usePush();
  const { trackEvent } = useAnalytics();
  const press = () => {
    trackEvent(MobileAmpEvent.PressBookmarkToast);
    push('Bookmarks');
  };
  return <ToastCard icon={<Octicons name="bookmark" />} message="Added to bookmarks" onPress={press} />;
};

const QuibBookmarkRemovedToast = () => {
  const push = usePush();
  return (
    <ToastCard
      icon={<Octicons name="bookmark-slash" />}
      message="Removed from bookmarks"
      onPress={() => push('Bookmarks')}
    />
  );
};

export const QuibActionToast = ({ message, data }: Toast) => {
  const { colors } = useTheme();
  const follow = usePossiblyNavigateOrOpenUrl();
  // The link comes from a third party.
  const link = data?.link && isWebAddress(data.link) ? data.link : undefined;
  // A missing or rejected link takes away both the press handler and the external-link icon, so
  // the card doesn't look pressable when it isn't.
  return (
    <ToastCard
      icon={<Octicons name={data?.quibAction?.octicon ?? 'apps'} />}
      iconRight={link && <Octicons name="link-external" color={colors.textMuted} />}
      numberOfLines={2}
      onPress={link ? () => follow({ url: link }) : undefined}
      message={message}
    />
  );
};

/**
 * Chooses its icon like QuibActionToast, but in the danger colour, and ignores any link in the
 * data.
 */
const QuibActionErrorToast = ({ message, data }: Toast) => {
  const { colors } = useTheme();
  return (
    <ToastCard
      icon={<Octicons name={data?.quibAction?.octicon ?? 'apps'} color={colors.textDanger} />}
      numberOfLines={2}
      isDanger
      message={message}
    />
  );
};

const SyncContactsToast = () => {
  const push = usePush();
  return (
    <ToastCard
      icon={<Octicons name="people" />}
      message="Syncing your contacts"
      onPress={() => push('ContactsUsers')}
    />
  );
};

/** The renderer for each toast type; other types render as plain text. */
export const toastRenderers = {
  generic: GenericToast,
  shareSheetCopyToClipboard: ShareSheetCopyToClipboardToast,
  shareSheetDirectQuibs: ShareSheetDirectQuibsToast,
  quibBookmarked: QuibBookmarkedToast,
  quibBookmarkRemoved: QuibBookmarkRemovedToast,
  quibAction: QuibActionToast,
  quibActionError: QuibActionErrorToast,
  syncContacts: SyncContactsToast,
};
