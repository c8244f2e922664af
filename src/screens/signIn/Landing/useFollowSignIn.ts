import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { onOtherTab } from '@/platform/accountTabs';
import { leaveIfReplaced } from '@/storage/storedAccount';

/** Shows the account that another browser tab signs in to, unless something has begun in this one. */
export const useFollowSignIn = () => {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    // Another tab may have signed in while this screen was covered.
    void leaveIfReplaced();
    return onOtherTab(leaveIfReplaced);
  }, [isFocused]);
};
