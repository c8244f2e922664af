import { ScrollView, type ScrollViewProps } from 'react-native';
import { withSteadyChildren } from '@/utilities/withSteadyChildren';

/** For content that changes with every key press. It can't have sticky headers, which look at the children. */
export const SteadyScrollView = withSteadyChildren<ScrollViewProps>(ScrollView);
