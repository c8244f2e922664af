import { type ReactElement, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pager } from '@/platform/Pager';
import type { PagerMethods } from '@/platform/pagerProps';

type ControlledPagerProps = {
  index: number;
  /** Called as soon as a swipe brings more than half of another page into view. */
  onSwipe: (index: number) => void;
  /** Mounts each page when it first comes into view, rather than all at once. */
  lazy?: boolean;
  /** One keyed element for each page. */
  children: ReactElement[];
};

/** A pager at rest may report a position that is slightly off. */
const positionTolerance = 0.02;

const styles = StyleSheet.create({ fill: { flex: 1 } });

/** A pager that follows `index`. It jumps there, so that the pages in between are never shown. */
export const ControlledPager = ({ index, onSwipe, lazy = false, children }: ControlledPagerProps) => {
  const pager = useRef<PagerMethods>(null);
  const shown = useRef(index);
  const [initialPage] = useState(index);
  const [visited, setVisited] = useState<readonly ReactElement['key'][]>([]);

  const visit = (page: number) => {
    const key = children[page]?.key;
    if (lazy && key !== undefined && !visited.includes(key)) setVisited(keys => [...keys, key]);
  };
  visit(index);

  useEffect(() => {
    if (shown.current === index) return;
    shown.current = index;
    pager.current?.setPage(index, false);
  }, [index]);

  const followSwipe = (position: number) => {
    visit(Math.floor(position + positionTolerance));
    visit(Math.ceil(position - positionTolerance));
    const nearest = Math.round(position);
    if (nearest === shown.current || !children[nearest]) return;
    shown.current = nearest;
    onSwipe(nearest);
  };

  return (
    <Pager pagerRef={pager} initialPage={initialPage} onPageScroll={followSwipe} style={styles.fill}>
      {children.map(page => (
        <View key={page.key} collapsable={false} style={styles.fill}>
          {(!lazy || visited.includes(page.key)) && page}
        </View>
      ))}
    </Pager>
  );
};
