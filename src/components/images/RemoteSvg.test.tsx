/*
 * Checks the way from a failed picture over the direct SVG attempt to the last resort, for both
 * image components. Decoding errors are simulated by calling onError on a mocked Image.
 */
import { act, render, screen } from '@testing-library/react-native';
import type { ImageProps } from 'expo-image';
import { Text } from 'react-native';
import { RemoteImage } from './RemoteImage';
import { SimplerRemoteImage } from './SimplerRemoteImage';

/**
 * Holds the props of the latest Image rendered. Jest lets the hoisted factory below use it because
 * its name starts with "mock".
 */
let mockImage: ImageProps;
jest.mock('expo-image', () => ({
  Image: (props: ImageProps) => {
    mockImage = props;
    return null;
  },
}));

/**
 * The async act waits for the HEAD request and the render that follows.
 */
const failToDecode = () => act(async () => mockImage.onError?.({ error: 'undecodable' }));

test.each([
  ['RemoteImage', RemoteImage],
  ['SimplerRemoteImage', SimplerRemoteImage],
])('%s shows an undecodable SVG as broken and never reads its markup', async (name, Picture) => {
  const response = { headers: new Headers({ 'content-type': 'image/svg+xml' }) } as Response;
  const fetchSpy = jest.spyOn(globalThis, 'fetch').mockClear().mockResolvedValue(response);
  // One URI per component, since the failure cache outlives a test and would spare the second one
  // its request.
  const uri = `https://example.com/${name}.svg`;
  await render(<Picture uri={uri} lastResort={<Text>Broken</Text>} />);

  await failToDecode();
  expect(mockImage.source).toMatchObject({ uri });
  expect(screen.queryByText('Broken')).toBeNull();

  // The second failure is that of the direct SVG, so the last resort appears now.
  await failToDecode();
  expect(screen.getByText('Broken')).toBeTruthy();
  expect(fetchSpy.mock.calls.map(([, options]) => options?.method)).toEqual(['HEAD']);
});
