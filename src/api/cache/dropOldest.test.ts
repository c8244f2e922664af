import { QueryClient } from '@tanstack/react-query';
import { dropOldest } from './dropOldest';
import { editQueryData } from './editQueryData';

test('the restored cache is bounded, and keeps single-entry families', () => {
  const queryClient = new QueryClient();
  queryClient.setQueryData(['onboardingState'], 'signed in', { updatedAt: 1 });
  for (let hour = 1; hour <= 500; hour += 1)
    queryClient.setQueryData(['quib', hour], { hour }, { updatedAt: hour });
  editQueryData(queryClient, ['quib', 7], () => ({ hour: 7.5 }));
  dropOldest(queryClient);

  const hours = queryClient
    .getQueriesData<{ hour: number }>({ queryKey: ['quib'] })
    .map(([, data]) => data?.hour ?? 0);
  expect([hours.length, ...hours.slice(0, 2), Math.max(...hours)]).toEqual([200, 7.5, 302, 500]);
  expect(queryClient.getQueryData(['onboardingState'])).toBe('signed in');
});
