/*
 * Checks the wording of both forms, including a total smaller than the number of users given,
 * which must not produce a negative count of others.
 */
import { render, screen } from '@testing-library/react-native';
import { FollowersYouKnowContent } from './FollowersYouKnowContent';

/**
 * The second user has no username and is therefore named by number.
 */
const users = [{ zun: 1, username: 'pilar' }, { zun: 2 }];

test.each([
  [{ totalCount: 2 }, 'Followed by @pilar, !2'],
  [{ totalCount: 1 }, 'Followed by @pilar, !2'],
  [{ totalCount: 5 }, 'Followed by @pilar, !2 and 3 others you know'],
  [{ totalCount: 1, condensed: true }, '1 follower you know'],
  [{ totalCount: 1200, condensed: true }, '1.2K followers you know'],
])('%j reads "%s"', async (props, text) => {
  await render(<FollowersYouKnowContent users={users} {...props} />);
  expect(screen.getByText(text)).toBeTruthy();
});
