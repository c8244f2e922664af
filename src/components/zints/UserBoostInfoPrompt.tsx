/*
 * Shows a bottom sheet about the user's boost: the time left, a link to the help page and, when
 * the opener asks for it, a button that leads to the composer. The wrapper ties the sheet to its
 * prompt key, and the inner component reads the boost from the user app context. That context may
 * lag behind, so a boost that is missing or over first shows as loading, and then as a load
 * failure or as ended, depending on how the query stands.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useNonSuspenseUserAppContext } from '@/api/app/userAppContext';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { boostHelpUrl } from '@/settings';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserAppContext } from '@/state/UserAppContext';
import { userBoostInfoPromptKey } from '@/storage/promptKeys';
import { sleep } from '@/utilities/scheduling';
import { formatDuration } from '@/utilities/time';
import { Notice, useNoticeOpening } from './Notice';

/** Lets the sheet close before the composer opens. */
const composerDelay = 550;

const look = { icon: 'rocket', tint: 'textYellow', fill: 'bgLightYellow', title: 'Boost' } as const;

const BoostInfo = () => {
  useNoticeOpening();
  const { userBoost } = useUserAppContext();
  // With `enabled: false` this hook starts no request of its own. It is here for the state of the
  // query and for `refetch`, which the failure view uses as its retry.
  const { isFetchedAfterMount, isFetching, isError, refetch } = useNonSuspenseUserAppContext(
    {},
    { enabled: false },
  );
  const { globalData, hideGlobalPrompt } = useGlobalPrompts();
  const { trackEvent } = useAnalytics();
  const { colors } = useTheme();
  const push = usePush();
  // `Date.now` is passed uncalled, so it runs on the first render only. The time left then stays
  // fixed, and a boost that runs out while it is being read doesn't flip to the ended text.
  const [openedAt] = useState(Date.now);
  // No boost counts as 0 and so takes the same branch as one that is over. A boost that ends
  // 3,600,000 ms after the opening gives 3,600,000.
  const timeLeft = userBoost ? userBoost.endsAt - openedAt : 0;

  // Hiding the prompt is not awaited, so the delay is all that separates it from the push.
  const quibNow = useAsyncAction(async () => {
    trackEvent(SharedAmpEvent.PressUserBoostQuibNow);
    hideGlobalPrompt();
    await sleep(composerDelay);
    push('CreateQuib', {});
  });

  // Tested before the state of the query, so a boost with time left shows at once, even during a
  // fetch or after a failed one.
  if (timeLeft <= 0) {
    // The boost may be newer than the cached context.
    if (!isFetchedAfterMount || isFetching) return <LoadingIndicator style={styles.loading} />;
    // Reached only when a fetch has finished since mounting and none is running, so a retry leads
    // back through the loading view.
    if (isError) return <LoadFailureIndicator retry={refetch} />;
    return (
      <Notice {...look}>
        <Text2 align="center" style={styles.lastLine}>
          This boost has ended.
        </Text2>
      </Notice>
    );
  }
  // The button needs an explicit `true` in the prompt's data; a prompt opened without data shows
  // the text alone.
  return (
    <Notice {...look}>
      <Text2 align="center">
        Quibs will reach more people for the next {formatDuration(timeLeft)}.{' '}
        <TextWithPress
          style={{ color: colors.textLink }}
          onPress={() => openAddress(boostHelpUrl).catch(trackError)}
        >
          Learn more
        </TextWithPress>
        .
      </Text2>
      {globalData.userBoostInfo?.showQuibButton === true && (
        <ButtonV2 title="Quib Now" onPress={quibNow.run} />
      )}
    </Notice>
  );
};

export const UserBoostInfoPrompt = () => (
  <GlobalPrompt storageKey={userBoostInfoPromptKey} withExtraShadow displayedInModalPresentationScreen>
    <BottomSheetContentContainer>
      <BoostInfo />
    </BottomSheetContentContainer>
  </GlobalPrompt>
);

const styles = StyleSheet.create({ loading: { height: 150 }, lastLine: { marginBottom: sizes.s4 } });
