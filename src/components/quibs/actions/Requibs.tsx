/*
 * Shows the requib button with its count. A press undoes an existing requib directly or otherwise
 * opens a prompt, and a long press goes straight to the composer to quote the quib. Both gestures
 * first pass through `isRefused`, which stops them when the author has blocked the viewer.
 */
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUndoRequib } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { UndoRequibError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { showAlert } from '@/platform/showAlert';
import { getQuibURL } from '@/routing/getQuibURL';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { usePush } from '@/routing/useNavigationMethods';
import { quibQuotePromptKey } from '@/storage/promptKeys';
import { resolveUsername } from '@/utilities/userNames';
import { ActionButton } from './ActionButton';
import { RequibIcon } from './icons';
import { useShowQuibPrompt } from './useShowQuibPrompt';

/**
 * Returns a handler that deals with a failed undo itself, through a toast and an error report, so
 * `press` can start it without awaiting it.
 */
const useUndo = (quib: QuibRecord) => {
  const undoRequib = useUndoRequib();
  const viewerZun = useCurrentUser()?.zun;
  const trackQuibReaction = useTrackQuibReaction();
  const toast = useRootToast();
  return async () => {
    const { hash, author } = quib;
    // The undo needs the viewer's `zun`; without a signed-in user nothing is tracked or sent.
    if (viewerZun === undefined) return;
    trackQuibReaction({ quibHash: hash, type: QuibReactionType.Requib, undo: true, quibZun: author.zun });
    try {
      await undoRequib({ quib, viewerZun });
    } catch (error) {
      toast.show('Failed to undo requib', { type: 'danger' });
      // The wrapper adds the quib's hash to the original error, so the report tells which quib it
      // was.
      trackError(new UndoRequibError({ error, hash }));
    }
  };
};

export const Requibs = ({
  quib,
  requibbed,
  count,
  hideCounts,
}: {
  quib: QuibRecord;
  requibbed: boolean;
  count: number;
  hideCounts: boolean;
}) => {
  const { colors } = useTheme();
  const push = usePush();
  const undo = useUndo(quib);
  const { trackEvent } = useAnalytics();
  const showPrompt = useShowQuibPrompt(quib);
  const { hash, author } = quib;

  // Shows the alert as a side effect of the check, so call it from a gesture and not while
  // rendering.
  const isRefused = () => {
    if (!author.viewerContext?.blockedBy) return false;
    showAlert(
      'Unable to quote or requib',
      `${resolveUsername(author)} has blocked you. You cannot quote or requib their quibs.`,
    );
    return true;
  };

  const press = () => {
    if (isRefused()) return;
    if (requibbed) {
      void undo();
      return;
    }
    showPrompt(quibQuotePromptKey);
  };

  // Works the same whether or not the quib is already requibbed. The quote is an ordinary new quib
  // that embeds the link to this one.
  const quote = () => {
    if (isRefused()) return;
    trackEvent(SharedAmpEvent.LongPressRequib);
    const link = getQuibURL({ quibUsername: author.username, quibHash: hash });
    push('CreateQuib', createQuibParamsWithIntent({ embeds: [link] }));
  };

  const color = requibbed ? requibbedColor : colors.textFaint;
  return (
    <ActionButton
      accessibilityLabel={requibbed ? 'Undo requib' : 'Requib'}
      onPress={press}
      onLongPress={quote}
      icon={<RequibIcon color={color} />}
      color={color}
      count={count}
      hideCounts={hideCounts}
    />
  );
};

/**
 * Declared after the component that uses it, which works because `Requibs` reads it while
 * rendering, when the module has finished loading.
 */
const requibbedColor = '#0CC957';
