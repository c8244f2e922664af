import { act, screen, userEvent } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { RootToastContext } from '@/components/toasts/useRootToast';
import { noToasts } from '@/components/toasts/useToast';
import { showAlert } from '@/platform/showAlert';
import { endAnimations, swipeAway } from '@/testing/fakeSheet';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { MuteUserProvider, useMuteUser } from './MuteUserProvider';
import { ReportQuib } from './ReportQuib';
import { ReportUser } from './ReportUser';

jest.mock('@/components/sheets/Sheet', () => jest.requireActual('@/testing/fakeSheet'));
jest.mock('@/platform/showAlert');
jest.mock('@/account/signedIn', () => ({ useCurrentUser: () => ({ zun: 1 }) }));

const ann = { zun: 2, username: 'ann' };

const setUp = async (flow?: ReactNode) => {
  const responses: StubResponses = {};
  const show = jest.fn();
  const view = await renderWithApi(useMuteUser, responses, children => (
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <RootToastContext value={{ ...noToasts, show }}>
        <BottomSheetHost>
          <MuteUserProvider>{children}</MuteUserProvider>
          {flow}
        </BottomSheetHost>
      </RootToastContext>
    </SafeAreaInsetsContext>
  ));
  return { ...view, responses, lastToast: () => show.mock.lastCall?.[0] };
};

const press = async (text: string) => {
  await userEvent.press(screen.getByText(text));
  await endAnimations();
};

test('a block can be retried, and each request learns its own outcome', async () => {
  const { result, responses, requests, lastToast } = await setUp();
  const outcomes: boolean[] = [];
  const ask = (block?: boolean) =>
    act(() => {
      const request = { targetZun: 2, username: '@ann', source: 'profile', block } as const;
      void result.current.muteUser(request).then(({ muted }) => outcomes.push(muted));
    });

  await ask();
  await ask(true);
  await press('Block');
  expect(lastToast()).toBe('Failed to block @ann');
  expect(outcomes).toEqual([false]);

  responses['POST /v2/limit-visibility'] = {};
  await press('Block');
  expect(requests.at(-1)).toBe('POST /v2/limit-visibility {"targetZun":2,"block":true}');
  expect(lastToast()).toBe('@ann blocked');

  await ask();
  expect(screen.getByText('Mute @ann?')).toBeTruthy();
  await press('Cancel');
  expect(outcomes).toEqual([false, true, false]);
});

test('a quib report survives failures, and ends once, after the mute', async () => {
  const onDismiss = jest.fn();
  const { responses, requests, lastToast } = await setUp(
    <ReportQuib quibHash="0x1" targetUser={ann} onDismiss={onDismiss} />,
  );
  await press('Offensive');
  expect(lastToast()).toBe('Failed to report quib');

  responses['POST /v2/report-quib'] = {};
  await press('Offensive');
  expect(requests.at(-1)).toBe('POST /v2/report-quib {"quibHash":"0x1","reason":"offensive"}');
  await press('Mute @ann');
  expect(lastToast()).toBe('Failed, please try again');
  expect(onDismiss).not.toHaveBeenCalled();

  responses['POST /v2/limit-visibility'] = {};
  await press('Mute @ann');
  expect(showAlert).toHaveBeenLastCalledWith('@ann is muted', expect.any(String));
  expect(onDismiss).toHaveBeenCalledTimes(1);
});

test('closing the reasons ends a quib report without sending it', async () => {
  const onDismiss = jest.fn();
  const { requests } = await setUp(<ReportQuib quibHash="0x1" targetUser={ann} onDismiss={onDismiss} />);
  await swipeAway();
  await endAnimations();
  expect(onDismiss).toHaveBeenCalledTimes(1);
  expect(requests).toEqual([]);
});

test.each([
  [{}, true],
  [{ invisible: true }, false],
  [{ invisible: true, blocking: true }, false],
])('after reporting a user with %j, muting is offered: %s', async (viewerContext, isOffered) => {
  const onSubmit = jest.fn();
  const { responses, requests } = await setUp(
    <ReportUser targetUser={{ ...ann, viewerContext }} onSubmit={onSubmit} onDismiss={() => {}} />,
  );
  responses['POST /v2/report-user'] = {};
  await press('Other');
  expect(requests).toEqual(['POST /v2/report-user {"reportedZun":2,"reason":"other"}']);
  expect(onSubmit).toHaveBeenCalledTimes(1);
  expect(screen.getByText('User reported')).toBeTruthy();
  expect(!!screen.queryByText('Mute @ann')).toBe(isOffered);
});
