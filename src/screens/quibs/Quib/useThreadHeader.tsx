/*
 * Replaces the screen's header title with `QuibScreenHeaderLeft`. The effect runs again when the
 * channel changes, so the tag can appear once the channel is known.
 */
import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { QuibScreenHeaderLeft } from './QuibScreenHeaderLeft';

/** Shows the channel in the header. */
export const useThreadHeader = (channel: ChannelRecord | undefined) => {
  const navigation = useNavigation();

  useLayoutEffect(() => {
    navigation.setOptions({
      headerTitle: '',
      headerLeft: () => <QuibScreenHeaderLeft quibChannel={channel} />,
    });
  }, [navigation, channel]);
};
