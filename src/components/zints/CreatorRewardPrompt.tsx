/*
 * Shows a prompt about a reward that was paid to the user on chain, with links to the transaction
 * and to a help page. The reward comes from the global prompt data, and its content is mounted
 * only when there is one. Mounting that content is what triggers the notice's opening effects.
 */
import { StyleSheet } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Button } from '@/components/buttons/Button';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress } from '@/platform/openAddress';
import { creatorRewardsHelpUrl } from '@/settings';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { creatorRewardPromptKey } from '@/storage/promptKeys';
import { getTransactionExplorerUrl } from '@/wallet/chains';
import { formatRewardDay } from './formatRewardDay';
import { Notice, useNoticeOpening } from './Notice';

/**
 * The prompt data is cast to this type without a check at run time. The chain id may be a number
 * or a string, so it is converted before the explorer lookup.
 */
type CreatorReward = {
  rewardCents: number;
  rewardDate: number | string;
  txChainId: number | string;
  txHash: string;
};

/**
 * Cents are rounded down to whole USDC: 2599 shows as 25. The first space in the formatted day
 * becomes a non-breaking one, which keeps the two parts around it on one line.
 */
const Reward = ({ reward: { rewardCents, rewardDate, txChainId, txHash } }: { reward: CreatorReward }) => {
  useNoticeOpening();
  const { hideGlobalPrompt } = useGlobalPrompts();
  const { trackEvent } = useAnalytics();
  // Without an explorer URL the "View transaction" button is left out, and the rest of the notice
  // still shows.
  const explorerUrl = getTransactionExplorerUrl({ chainId: String(txChainId), hash: txHash });
  // The prompt is hidden last, so it stays open if the address can't be opened. The event is sent
  // before that and counts the tap either way.
  const view = useAsyncAction(async (url: string) => {
    trackEvent(SharedAmpEvent.ViewCreatorRewardInExplorer, { rewardCents, rewardDate, explorerUrl: url });
    await openAddress(url);
    hideGlobalPrompt();
  });
  return (
    <Notice icon="gift" tint="textAction" fill="bgLightPurple" title="Top Quibber Reward">
      <Text2 align="center">
        Brimlark sent you <Text2 weight="semibold">{Math.floor(rewardCents / 100)} USDC</Text2> for your quibs
        on {formatRewardDay(rewardDate).replace(' ', '\u00a0')}.
      </Text2>
      {explorerUrl && (
        <Button
          title="View transaction"
          iconRight="link-external"
          style={styles.button}
          onPress={() => view.run(explorerUrl)}
        />
      )}
      <Button
        title="Learn more"
        variant="mutedSecondary"
        fontWeight="normal"
        style={styles.button}
        onPress={() => openAddress(creatorRewardsHelpUrl).catch(trackError)}
      />
    </Notice>
  );
};

export const CreatorRewardPrompt = () => {
  const { creatorReward } = useGlobalPrompts().globalData;
  return (
    <GlobalPrompt storageKey={creatorRewardPromptKey} withExtraShadow displayedInModalPresentationScreen>
      <BottomSheetContentContainer>
        {creatorReward && <Reward reward={creatorReward as CreatorReward} />}
      </BottomSheetContentContainer>
    </GlobalPrompt>
  );
};

const styles = StyleSheet.create({ button: { minHeight: 44 } });
