/*
 * Checks that the actions sheet, opened for one quib, disappears once the same component instance
 * is given another quib.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { endAnimations } from '@/testing/fakeSheet';
import { makeQuib } from '@/testing/makeQuib';
import { ExternalQuibActions } from './ExternalQuibActions';

jest.mock('@/components/sheets/Sheet', () => jest.requireActual('@/testing/fakeSheet'));
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
// One action is enough for a press to open the sheet; with an empty list the component would show
// a prompt instead.
jest.mock('./useExternalQuibActions', () => ({
  useExternalQuibActions: () => ({ quibActions: [{ id: 'tip', name: 'Tip', octicon: 'heart' }] }),
}));

test("a recycled row does not keep the previous quib's actions open", async () => {
  const draw = (hash: string) => (
    <BottomSheetHost>
      <ExternalQuibActions quib={makeQuib({ hash })} />
    </BottomSheetHost>
  );
  const { rerender } = await render(draw('0x1'));
  await userEvent.press(screen.getByLabelText('Actions'));
  expect(screen.getByText('Tip')).toBeTruthy();

  // Rerendering at the same place in the tree keeps the component's state, as recycling a row
  // does.
  await rerender(draw('0x2'));
  await endAnimations();
  expect(screen.queryByText('Tip')).toBeNull();
});
