import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { hairlineBorderWidth } from '@/components/theme/sizes';
import { QuibScreenHeaderLeft } from './QuibScreenHeaderLeft';

/** Names the channel in the header, and takes the line above the tabs away while the reply bar draws its own. */
export const useThreadHeader = ({
  channel,
  takesReply,
}: {
  channel?: ChannelRecord;
  takesReply: boolean;
}) => {
  const navigation = useNavigation();
  const isFocused = useIsFocused();

  useLayoutEffect(() => {
    navigation.setOptions({
      headerTitle: '',
      headerLeft: () => <QuibScreenHeaderLeft quibChannel={channel} />,
    });
  }, [navigation, channel]);

  useLayoutEffect(() => {
    if (!isFocused || !takesReply) return;
    const tabs = navigation.getParent();
    tabs?.setOptions({ tabBarStyle: { borderTopWidth: 0 } });
    return () => tabs?.setOptions({ tabBarStyle: { borderTopWidth: hairlineBorderWidth } });
  }, [navigation, isFocused, takesReply]);
};
