/*
 * Renders the row with real caches and a stubbed network, then changes the follow state through
 * the global user cache. It checks which of the heading and names can be found after each step.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { globalUsers } from '@/api/cache/globalCaches';
import { VellomireApiClientProvider } from '@/api/client/VellomireApiClientProvider';
import { UserRecommendations } from './UserRecommendations';

const person = (zun: number, displayName: string) => ({
  zun,
  displayName,
  username: displayName.toLowerCase(),
  pfp: { url: 'https://pictures.test/1' },
});

test('suggested users disappear when followed or dismissed, and return when a follow fails', async () => {
  const queryClient = createQueryClient();
  // Cleo has no picture and is therefore never offered.
  const users = [person(1, 'Ann'), person(2, 'Ben'), { ...person(3, 'Cleo'), pfp: undefined }];
  const row = (
    <QueryClientProvider client={queryClient}>
      <VellomireApiClientProvider
        baseUrl="https://api.test"
        fetch={async () => new Response('{}')}
        signMessage={async () => ''}
      >
        <GestureHandlerRootView>
          <UserRecommendations recommendations={{ users }} />
        </GestureHandlerRootView>
      </VellomireApiClientProvider>
    </QueryClientProvider>
  );
  const view = await render(row);
  // Merging the flag directly stands in for a follow that succeeds or is rolled back; act lets the
  // effects of the cards finish.
  const setFollowing = (zun: number, following: boolean) =>
    act(async () => globalUsers.merge(queryClient, { zun, viewerContext: { following } }));
  const shown = () => ['Suggested for you', 'Ann', 'Ben', 'Cleo'].filter(text => screen.queryByText(text));
  expect(shown()).toEqual(['Suggested for you', 'Ann', 'Ben']);

  await setFollowing(1, true);
  await setFollowing(2, true);
  // The row is still mounted with display 'none', so this relies on queries skipping hidden
  // elements.
  expect(shown()).toEqual([]);
  await setFollowing(1, false);
  expect(shown()).toEqual(['Suggested for you', 'Ann']);

  // Ben is still followed, so dismissing Ann leaves nothing to show.
  await fireEvent.press(screen.getByLabelText('Dismiss Ann'));
  expect(shown()).toEqual([]);
  await view.unmount();
  // The same users array is rendered again, and dismissals are remembered by that array.
  await render(row);
  expect(shown()).toEqual([]);
});
