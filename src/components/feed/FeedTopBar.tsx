import type { ReactNode } from 'react';
import { TopBar } from '@/components/screen/useTopBar';
import { ScreenTitle } from './ScreenTitle';

export const FeedTopBar = ({ title, rightComps }: { title?: string; rightComps?: ReactNode }) => (
  <TopBar title={title ? <ScreenTitle title={title} /> : null} rightIcon={rightComps} />
);
