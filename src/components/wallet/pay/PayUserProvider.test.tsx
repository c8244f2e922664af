/*
 * Checks that a payment asked for before a wallet is connected opens its sheet only if the same
 * screen is still in front once the wallet answers. The sheet, wallet and analytics modules are
 * mocked, so the provider's own order of steps is what runs. The connection stays pending until
 * the test calls the resolver captured in `mockAnswer`, which leaves time to change the route in
 * between.
 */
import { act, renderHook, screen } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { navigationContainer } from '@/routing/navigationActions';
import { PayUserProvider, usePayUser } from './PayUserProvider';

/**
 * Jest hoists the `jest.mock` calls, and their factories may refer to outer variables only if the
 * names start with `mock`.
 */
let mockAnswer = () => {};

jest.mock('@/components/sheets/Sheet', () => jest.requireActual('@/testing/fakeSheet'));
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
jest.mock('@/analytics/EventingProvider', () => ({ useTrackEvent: () => ({ trackEvent: () => {} }) }));
jest.mock('../ConnectedWalletProvider', () => ({
  ConnectedWalletProvider: ({ children }: PropsWithChildren) => children,
}));
jest.mock('@/wallet/ConnectedWallet', () => ({
  useConnectedWallet: () => ({
    wallet: {},
    connect: () => new Promise<void>(resolve => (mockAnswer = resolve)),
  }),
}));
jest.mock('./PayUserBottomSheet', () => {
  const { Text } = jest.requireActual('react-native');
  return { PayUserBottomSheet: ({ user }: { user: UserRecord }) => <Text>Pay {user.username}</Text> };
});

test.each([
  ['opens the payment', 'Otto', true],
  ["doesn't open it over another person's profile", 'Tove', false],
])('a wallet app that connects late %s', async (_, front, isOpen) => {
  const wrapper = ({ children }: PropsWithChildren) => (
    <BottomSheetHost>
      <PayUserProvider>{children}</PayUserProvider>
    </BottomSheetHost>
  );
  const route = jest.spyOn(navigationContainer, 'getCurrentRoute').mockReturnValue({ key: 'Otto', name: '' });
  const { result } = await renderHook(usePayUser, { wrapper });
  const user = { zun: 2, username: 'otto' } as UserRecord;
  // `void` drops the launch's promise. Waiting for it here would hang, since it can't settle
  // before `mockAnswer` is called below.
  await act(async () => void result.current.launchPayUser({ user, via: 'profile' }));
  route.mockReturnValue({ key: front, name: '' });
  await act(async () => mockAnswer());
  expect(!!screen.queryByText(/Pay otto/)).toBe(isOpen);
});
