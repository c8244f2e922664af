/**
 * Defines the result tabs and the state machine behind the search field. Typing changes `text`, a
 * later "settle" event copies it to `settledText`, and showing results sets both together. The
 * order of the tabs matters, because state stores the selected one as an index into this array.
 */
export const resultTabs = [
  { key: 'top', title: 'Top' },
  { key: 'recent', title: 'Recent' },
  { key: 'users', title: 'Users' },
  { key: 'channels', title: 'Channels' },
] as const;

/**
 * "users" gives 2. A missing or unknown key gives -1 from `findIndex`, which is raised to 0, the
 * "Top" tab.
 */
const resolveSearchTabIndex = (key?: string) =>
  Math.max(
    0,
    resultTabs.findIndex(tab => tab.key === key),
  );

export type ExploreState = {
  mode: 'explore' | 'search' | 'searchResults';
  /** What the field shows. */
  text: string;
  /** What is searched for: the text once typing has paused. */
  settledText: string;
  tabIndex: number;
};

export type ExploreEvent =
  | { type: 'focus' | 'settle' | 'leave' | 'reset' }
  | { type: 'type'; text: string }
  | { type: 'showResults'; text?: string; tab?: string }
  | { type: 'selectTab'; tab?: string };

export const initialExploreState: ExploreState = { mode: 'explore', text: '', settledText: '', tabIndex: 0 };

export const exploreReducer = (state: ExploreState, event: ExploreEvent): ExploreState => {
  switch (event.type) {
    case 'focus':
      return { ...state, mode: 'search' };
    case 'type':
      if (event.text) return { ...state, text: event.text };
      // Clearing the field also clears the settled text without waiting for a pause. Results give
      // way to the search mode, while explore stays as it is.
      return { ...state, text: '', settledText: '', mode: state.mode === 'explore' ? 'explore' : 'search' };
    case 'settle':
      return { ...state, settledText: state.text };
    case 'showResults': {
      // Settled at once, or the results would first be those of an earlier text.
      const { text = state.text, tab } = event;
      // Without a tab, the one selected last is kept.
      const tabIndex = tab ? resolveSearchTabIndex(tab) : state.tabIndex;
      // An empty text leaves the state untouched, even if a tab was given.
      return text ? { mode: 'searchResults', text, settledText: text, tabIndex } : state;
    }
    case 'selectTab':
      return { ...state, tabIndex: resolveSearchTabIndex(event.tab) };
    case 'leave':
      // Unlike "reset", leaving remembers the tab.
      return { ...initialExploreState, tabIndex: state.tabIndex };
    case 'reset':
      return initialExploreState;
  }
};
