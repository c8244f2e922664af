import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useOnboardingInterests } from '@/api/onboarding/onboardingInterests';
import type { OnboardingInterest } from '@/api/records/OnboardingState';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { FlashList } from '@/components/lists/FlashList';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useOnFocus } from '@/routing/useOnFocus';
import { Interest } from './Interest';
import { groupInterests } from './interests';
import { SelectedInterestsProvider, useSelectedInterests } from './SelectedInterests';
import { useSubmitInterests } from './useSubmitInterests';

const keyOf = ({ content: { group, channel } }: OnboardingInterest) => group?.type ?? channel?.key;

const WrappedInterests = ({ interests }: { interests: OnboardingInterest[] }) => {
  const category = interests[0]?.content.group?.category?.name;
  return (
    <View style={styles.group}>
      {category && (
        <Text2 color="muted" weight="semibold" accessibilityRole="header">
          {category}
        </Text2>
      )}
      <View style={styles.interests}>
        {interests.map(interest => (
          <Interest key={keyOf(interest)} interest={interest} />
        ))}
      </View>
    </View>
  );
};

const SubmitButton = ({ disabled }: { disabled: boolean }) => {
  const { selectedInterests } = useSelectedInterests();
  const { proceed, skip, isBusy } = useSubmitInterests();
  useSyncHeaderDisableCancel(isBusy);
  const isReady = !disabled && selectedInterests.size > 0;
  return (
    <View style={styles.bottom}>
      <ButtonV2
        title={isReady ? 'Continue' : 'Skip'}
        variant={isReady ? 'primary' : 'tertiary'}
        loading={isBusy}
        onPress={() => !disabled && (isReady ? proceed() : skip())}
      />
    </View>
  );
};

const OnboardingInterestsContent = ({ disabled }: { disabled: boolean }) => {
  useOnboardingScreen({ title: 'Choose your interests', noBackWarning: disabled });
  const { flatData, hasNextPage, isFetchingNextPage, fetchNextPage } = useOnboardingInterests({
    filter: 'wrapped',
  });
  return (
    <>
      <FlashList
        data={groupInterests(flatData ?? [])}
        renderItem={({ item }) => <WrappedInterests interests={item} />}
        onEndReached={() => {
          if (hasNextPage && !isFetchingNextPage) void fetchNextPage();
        }}
        onEndReachedThreshold={onEndReachedThreshold}
        contentContainerStyle={styles.list}
      />
      <SubmitButton disabled={disabled} />
    </>
  );
};

const OnboardingInterestsScreenContent = ({ route: { params } }: ScreenProps<'OnboardingInterests'>) => {
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewOnboardingInterests));
  return (
    <SelectedInterestsProvider>
      <OnboardingInterestsContent disabled={params.adminForceNavigate ?? false} />
    </SelectedInterestsProvider>
  );
};

export const OnboardingInterestsScreen = buildScreen(
  { name: 'OnboardingInterests', insetBottom: true },
  OnboardingInterestsScreenContent,
);

const styles = StyleSheet.create({
  list: { paddingHorizontal: sizes.s4, paddingBottom: sizes.s4 },
  group: { gap: sizes.s3, paddingTop: sizes.s2, paddingBottom: sizes.s4 },
  interests: { flexDirection: 'row', flexWrap: 'wrap', gap: sizes.s2 },
  bottom: { paddingHorizontal: sizes.s4, paddingTop: sizes.s3, paddingBottom: sizes.s4 },
});
