/*
 * Loads the phone client against replaced native modules, presses a button and looks at the name
 * that reaches the native side.
 */
import { createElement } from 'react';
import { NativeModules, Pressable } from 'react-native';
import { loadMonitoringClient } from './monitoringClient';

test('a pressed button is reported without its label, which may be a digit of an amount', async () => {
  const addAction = jest.fn(async (..._: unknown[]) => {});
  // Answers to whatever native method the library calls, and records only `addAction`.
  const native = new Proxy({}, { get: (_, name) => (name === 'addAction' ? addAction : async () => {}) });
  Object.assign(NativeModules, { DdSdk: native, DdRum: native });
  Object.assign(globalThis, { XMLHttpRequest: class {} });
  jest.spyOn(console, 'warn').mockReturnValue();
  await loadMonitoringClient({
    clientToken: 'token',
    applicationId: 'application',
    environment: 'test',
    service: 'service',
    sessionSampleRate: 100,
    resourceTraceSampleRate: 100,
    longTaskThreshold: 100,
    firstPartyHosts: [],
  });

  // Created after loading, because the library wraps `onPress` while elements are being created.
  const { props } = createElement(Pressable, { onPress: () => {} });
  // Has both a label and an element type, so the reported name shows which one was used.
  const pressed = { elementType: 'RCTView', memoizedProps: { accessibilityLabel: '5' } };
  props.onPress?.({ _targetInst: pressed } as never);
  expect(addAction.mock.calls.map(([, name]) => name)).toEqual(['RCTView']);
});
