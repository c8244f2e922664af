/*
 * Records a quib as viewed when its row becomes viewable. Rows going out of view and the hidden
 * replies header are passed over.
 */
import {
  useQuibViewabilityConfigs,
  useRecordQuibsOnViewWhenFocused,
} from '@/components/feed/useRecordQuibViews';
import type { ThreadListItem } from './threadList';

export const useRecordThreadItemOnView = ({ isFocused }: { isFocused: boolean }) => {
  const recordQuibs = useRecordQuibsOnViewWhenFocused({ isFocused });
  return useQuibViewabilityConfigs<ThreadListItem>(({ changed }) => {
    for (const { item, isViewable } of changed) {
      if (isViewable && item.type === 'quib') recordQuibs([item.wrappedQuib.quib.hash]);
    }
  });
};
