/*
 * Presses an external action toast with several links and checks which of them reach the mocked
 * opener. The rejected ones must cause no call at all.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { QuibActionToast } from './toastRenderers';

/**
 * Jest hoists jest.mock above the declarations, and its factory may use an outer variable only if
 * the name starts with "mock".
 */
const mockFollow = jest.fn();
jest.mock('@/routing/usePossiblyNavigateOrOpenUrl', () => ({
  usePossiblyNavigateOrOpenUrl: () => mockFollow,
}));

test.each([
  ['https://vellomire.com/ana', true],
  ['https://example.org/minted', true],
  ['javascript:alert(1)', false],
  ['vellomire://user/ana', false],
  ['', false],
])('tapping an external action toast with the link %j opens it: %s', async (link, isFollowed) => {
  mockFollow.mockClear();
  await render(
    <QuibActionToast id="a" message="Minted" data={{ link, quibAction: { octicon: 'rocket' } }} />,
  );
  await userEvent.press(screen.getByText('Minted'));
  expect(mockFollow.mock.calls).toEqual(isFollowed ? [[{ url: link }]] : []);
});
