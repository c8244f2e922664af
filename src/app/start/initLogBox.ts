import { LogBox } from 'react-native';

/** Library and tooling warnings that aren't about this app. */
export const initLogBox = () =>
  LogBox.ignoreLogs([
    /Module \w*Mnemonic\w* requires main queue setup since it overrides `init`/,
    'RCTBridge required dispatch_sync to load RCTDevLoadingView. This may lead to deadlocks',
    "The provided value 'moz-chunked-arraybuffer' is not a valid",
    "The provided value 'ms-stream' is not a valid",
    'Setting a timer for a long period of time, i.e. multiple minutes,',
    /Browserslist: .* is outdated|\[baseline-browser-mapping\] The data in this module is over/,
    "EventEmitter.removeListener('change', ...): Method has been deprecated.",
  ]);
