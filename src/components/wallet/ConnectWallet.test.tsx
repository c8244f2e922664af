import { act, render, screen } from '@testing-library/react-native';
import { ConnectWallet } from './ConnectWallet';

let mockIsRestricted = false;

jest.mock('@/routing/useOnFocus', () => ({ useOnFocus: require('@/utilities/hooks').useOnMount }));
jest.mock('@/state/useWalletGeoRestricted', () => ({ useWalletGeoRestricted: () => mockIsRestricted }));
jest.mock('@/wallet/embedded/EmbeddedWallet', () => ({
  useEmbeddedWallet: () => ({ connect: () => Promise.reject(new Error('failed to connect')) }),
}));

test.each([
  ['shows a failed connection', false, 'Unable to load your wallet'],
  ['keeps loading where the wallet is unavailable, until the screen says so', true, 'Loading your wallet...'],
])('%s', async (_, isRestricted, text) => {
  mockIsRestricted = isRestricted;
  await render(<ConnectWallet />);
  await act(async () => {});
  expect(screen.getByText(text)).toBeOnTheScreen();
});
