/*
 * Runs the prompts hook inside its real provider and takes it through one sequence of showing,
 * hiding and clearing. Each step builds on the state left by the one before, so their order
 * matters.
 */
import { act, renderHook } from '@testing-library/react-native';
import { remoteSiwvRequestPrompt, userBoostInfoPromptKey } from '@/storage/promptKeys';
import { GlobalPromptsProvider, useGlobalPrompts } from './GlobalPrompts';

test('one prompt is open at a time, and data stays until it is replaced or cleared', async () => {
  const { result } = await renderHook(useGlobalPrompts, { wrapper: GlobalPromptsProvider });
  // Reads result.current at each call, so a step uses the functions of the latest render, and act
  // applies the state changes before the next expectation.
  const does = (change: (prompts: ReturnType<typeof useGlobalPrompts>) => void) =>
    act(() => change(result.current));

  await does(({ showGlobalPrompt }) =>
    showGlobalPrompt({
      key: userBoostInfoPromptKey,
      globalPromptData: { userBoostInfo: { showQuibButton: true } },
    }),
  );
  // The first prompt is not hidden beforehand: its key has to give way while its data stays.
  await does(({ showGlobalPrompt, getActiveGlobalPromptKey }) => {
    showGlobalPrompt({
      key: remoteSiwvRequestPrompt,
      globalPromptData: { remoteSiwvRequest: { token: 'a' } },
    });
    // Already up to date before the next render.
    expect(getActiveGlobalPromptKey()).toBe(remoteSiwvRequestPrompt);
  });
  expect(result.current.activePromptKey).toBe(remoteSiwvRequestPrompt);
  expect(result.current.globalData).toEqual({
    userBoostInfo: { showQuibButton: true },
    remoteSiwvRequest: { token: 'a' },
  });

  await does(({ hideGlobalPrompt }) => hideGlobalPrompt());
  // Passes the same kind of data again after hiding: false takes the place of true, and the
  // untouched remoteSiwvRequest entry survives both calls.
  await does(({ showGlobalPrompt }) =>
    showGlobalPrompt({
      key: userBoostInfoPromptKey,
      globalPromptData: { userBoostInfo: { showQuibButton: false } },
    }),
  );
  expect(result.current.globalData).toEqual({
    userBoostInfo: { showQuibButton: false },
    remoteSiwvRequest: { token: 'a' },
  });

  await does(({ hideGlobalPromptAndClearData }) => hideGlobalPromptAndClearData());
  expect(result.current).toMatchObject({ activePromptKey: undefined, globalData: {} });
});
