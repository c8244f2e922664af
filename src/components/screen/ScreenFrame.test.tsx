/*
 * Checks that ScreenFrame pads its content by exactly the part of the keyboard that overlaps it,
 * both for a screen above the tabs and for an iOS card. Insets and header height come from
 * contexts, and the layout and keyboard events are sent by hand, since no real layout happens
 * under Jest.
 */
import { HeaderHeightContext } from '@react-navigation/elements';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Keyboard, Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { ScreenFrame } from './ScreenFrame';

const insets = { top: 47, right: 0, bottom: 34, left: 0 };

// On an iPhone that is 844 points high. The tab bar has 79 of them, the keyboard 336.
test.each([
  { name: 'a screen above the tabs', isModal: false, headerHeight: 91, height: 674, covered: 336 - 79 },
  { name: 'a card', isModal: true, headerHeight: 56, height: 697, covered: 336 - 34 },
])('keeps the content of $name above the keyboard', async ({ isModal, headerHeight, height, covered }) => {
  // Captures the handlers that KeyboardAvoidingView registers, so the test can call one itself.
  // The stub has `remove` because the view unsubscribes on unmount.
  const addListener = jest.spyOn(Keyboard, 'addListener').mockReturnValue({ remove: () => {} } as never);
  await render(
    <SafeAreaInsetsContext value={insets}>
      <HeaderHeightContext value={headerHeight}>
        <ScreenFrame avoidKeyboard isModal={isModal}>
          <Text>Content</Text>
        </ScreenFrame>
      </HeaderHeightContext>
    </SafeAreaInsetsContext>,
  );
  const content = () => screen.getByText('Content').parent as NonNullable<typeof screen.root>;
  // The padding is worked out from the measured frame, so layout must come before the keyboard.
  // For the card, the frame starts at 56 + 47 + 10 = 113 and ends at 113 + 697 = 810; the keyboard
  // starts at 508, which leaves 302 to cover.
  await fireEvent(content(), 'layout', { persist() {}, nativeEvent: { layout: { y: 0, height } } });
  await act(async () =>
    addListener.mock.calls.find(([event]) => event === 'keyboardWillShow')?.[1]({
      endCoordinates: { screenY: 844 - 336 },
    } as never),
  );

  expect(content()).toHaveStyle({ paddingBottom: covered });
  jest.restoreAllMocks();
});
