import type { FunctionComponent } from 'react';
import type { ScreenName } from '@/components/screen/buildScreen';
import { Deferred } from '@/components/screen/Deferred';
import { HomeScreen } from '@/screens/feed/Home/HomeScreen';
import { deferModule } from '@/utilities/deferModule';

const otherScreens = deferModule(() => import('./screens'));

const DeferredScreen = (props: { route: { name: ScreenName } }) => (
  <Deferred module={otherScreens}>
    {({ screens }) => {
      const Screen = screens[props.route.name]() as unknown as FunctionComponent<typeof props>;
      return <Screen {...props} />;
    }}
  </Deferred>
);

/** The home feed comes with the start-up scripts; a browser downloads the other screens after it. */
export const getScreen = (name: ScreenName): FunctionComponent<never> =>
  name === 'Feed' ? HomeScreen : DeferredScreen;

export const preloadScreens = async () => {
  await otherScreens.load();
};
