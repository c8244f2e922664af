import { ScrollView } from 'react-native-gesture-handler';

/**
 * For a row or a box that scrolls by itself within a sheet or a pager. On Android these would take the drag from React
 * Native's own scroll view.
 */
export const NestedScrollView = ScrollView;
