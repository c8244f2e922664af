/*
 * Takes group conversations through their life in the browser: making, editing, inviting, joining,
 * promoting, removing and leaving. Gus acts on the page, while the other users mostly act through
 * the app's API, which also serves to check what was really saved. setUp arranges who follows
 * whom, since that decides whether someone is added directly or only invited. The steps of a test
 * build on one another, so member counts and admin rights carry over from one to the next.
 */
import type { Page } from 'playwright-core';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { button, eventually, loseNextResponse, press, restingBox, see, seeNo } from './steps';

const membership = 'POST /v2/direct-quib-group-membership';

/** Dot and Tam follow Gus, so he can add them to a group. Otto has to be invited. */
const setUp = async () => {
  const app = await startApp();
  const zunOf = async (username: string) =>
    (await app.call('gus', 'getUserByUsername', { username })).result.user.zun;
  const [gus, dot] = await Promise.all([zunOf('gus'), zunOf('dot')]);
  for (const friend of ['dot', 'tam']) await app.call(friend, 'createFollow', { targetZun: gus });
  await app.call('otto', 'deleteFollow', { targetZun: gus });
  const openInbox = async () => {
    // The clipboard permissions let the first test copy the invite link and read it back.
    const page = await app.open('/', { as: 'gus', permissions: ['clipboard-read', 'clipboard-write'] });
    await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
    return page;
  };
  // Asks as the named user, so the result is what the backend holds for that person and not what
  // Gus's page shows.
  const groupsOf = async (username: string) =>
    (
      await app.call(username, 'getDirectQuibInbox', { category: 'default', limit: 15 })
    ).result.conversations.filter(({ isGroup }) => isGroup);
  return { app, dot, openInbox, groupsOf };
};

/**
 * The exact name keeps "Search" from matching a longer label. Where several boxes share a name,
 * the last one in the page is filled.
 */
const type = (page: Page, name: string, text: string) =>
  page.getByRole('textbox', { name, exact: true }).last().fill(text);

/**
 * Looks only inside the alert, because names such as "Leave" and "Invite" also belong to buttons
 * on the page behind it.
 */
const answer = (page: Page, name: string) =>
  press(page, page.getByRole('alertdialog').getByRole('button', { name, exact: true }));

const addImage = async (page: Page) => {
  const choosing = page.waitForEvent('filechooser');
  await press(page, 'Add image');
  await (await choosing).setFiles('backend/media/moss.jpg');
  // The remove button shows that the picture is in the form, so saving right afterwards includes
  // it.
  await button(page, 'Remove image').waitFor();
};

const memberRow = (page: Page, username: string) =>
  page.getByTestId('member-row').filter({ hasText: `@${username}`, visible: true });

/**
 * Opens the member's menu, picks an option and confirms it. It returns only when the dialog is
 * gone, so that the next step doesn't press into one that is still closing.
 */
const manage = async (page: Page, username: string, option: string, confirm: string) => {
  await press(page, `Manage ${username}`);
  await restingBox(button(page, option));
  await press(page, option);
  await answer(page, confirm);
  await page.getByRole('dialog').waitFor({ state: 'detached' });
};

test('a group is made, edited, and joined through its link', async () => {
  const { app, openInbox, groupsOf } = await setUp();
  const page = await openInbox();
  await press(page, 'New direct quib');
  await press(page, 'Create a new group');
  await button(page, 'Next').waitFor();
  await type(page, 'Search', 'dot');
  await press(page, 'dot');
  await button(page, 'Remove dot').waitFor();
  await press(page, 'Next');
  await type(page, 'Add group name', 'Choir');
  await addImage(page);
  // The request reaches the backend but its answer is lost, so the page reports a failure for a
  // group that exists. The second Create must end up with that same group.
  await loseNextResponse(page, '/v2/direct-quib-group');
  await press(page, 'Create');
  await see(page, 'Failed, please try again');
  // The group is made all the same, and only once.
  await app.setRules([{ operation: 'POST /v2/direct-quib-group-photo', status: 400 }]);
  await press(page, 'Create');
  await see(page, 'Failed to upload image');
  // The group opens although its photo failed. The two members are Gus and Dot.
  await see(page, '2 members');
  await app.setRules([]);

  await press(page, 'Conversation details');
  await press(page, 'Edit');
  await type(page, 'Group name', 'Night choir');
  await type(page, 'Description', 'Thursdays at nine');
  await addImage(page);
  await press(page, page.getByRole('radio', { name: 'Everyone' }));
  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, 'Save');
  await seeNo(page, 'Who can add users');
  await see(page, 'Thursdays at nine');
  // An array in toMatchObject must also match in length, so a second group left over from the
  // repeated Create would fail here.
  expect(await groupsOf('dot')).toMatchObject([
    {
      name: 'Night choir',
      photoUrl: expect.stringMatching(/rectcrop3$/),
      groupPreferences: { membersCanInvite: true },
    },
  ]);

  await press(page, 'Create invite link');
  const nft = page.getByRole('switch', { name: 'Must hold NFT' });
  // Switched on without a collection URL, which makes the reset fail. It is switched off again
  // below before the reset that succeeds.
  await press(page, nft);
  await press(page, 'Reset link');
  await see(page, 'Invalid collection URL provided. Please try again.');
  await press(page, nft);
  await press(page, page.getByRole('radio', { name: 'Everyone' }));
  await press(page, 'Reset link');
  await answer(page, 'Yes');
  await see(page, 'Group invite link updated');
  await press(page, 'Copy');
  await see(page, 'Copied link to clipboard');
  // One request created the link and one reset it. The refused reset in between sent none.
  expect(await app.requests('POST /v2/direct-quib-group-invite')).toHaveLength(2);

  // Only the path of the link is used, so that Otto opens it in the app under test whatever origin
  // it names.
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()));
  const guest = await app.open(link.pathname, { as: 'otto' });
  await see(guest, 'You can join the group.');
  await press(guest, 'Join');
  await see(guest, '3 members');
  await press(guest, 'Back');
  await guest.getByTestId('conversation-row').filter({ hasText: 'Night choir' }).waitFor();

  const inviteCode = link.pathname.split('/').at(-1);
  // Opens the invite settings, makes the given edit, saves, and goes back to the conversation
  // details, so it can be called again. The result is read through Tam's account, which shows what
  // was stored and not what the form says.
  const saveCriteria = async (edit: () => Promise<unknown>) => {
    await press(page, 'Edit');
    await press(page, page.getByRole('button', { name: /^Invite link/ }));
    await edit();
    await press(page, 'Save');
    await seeNo(page, 'Who can join');
    await press(page, 'Back');
    await seeNo(page, 'Who can add users');
    return (await app.call('tam', 'getDirectQuibGroupInviteV3', { inviteCode })).result.criteria;
  };
  expect(
    await saveCriteria(async () => {
      await press(page, page.getByRole('radio', { name: 'People I follow' }));
      await press(page, nft);
      // The spaces around the URL must be gone from the saved criteria.
      await type(page, 'Add collection URL...', ' eip155:1:0xabc ');
    }),
  ).toEqual({ followers: 'follows', hasCollectionIds: ['eip155:1:0xabc'] });
  // Turning the switch off must clear the collection. A missing list and an empty one both count
  // as cleared.
  expect((await saveCriteria(() => press(page, nft)))?.hasCollectionIds ?? []).toEqual([]);
});

test('an admin adds, promotes and removes members, and can leave once there is another admin', async () => {
  const { app, dot, openInbox, groupsOf } = await setUp();
  // Only Dot is named, yet Gus is a member as the creator. That is why adding Tam brings the count
  // to three.
  const group = { name: 'Choir', participantZuns: [dot] };
  const { conversationId } = (await app.call('gus', 'putDirectQuibGroupV3', group)).result;
  const page = await openInbox();
  await press(page, page.getByTestId('conversation-row').filter({ hasText: 'Choir' }));

  await press(page, 'Add members');
  await restingBox(page.getByRole('heading', { name: 'Add to group' }));
  await type(page, 'Search', 'tam');
  await press(page, page.getByRole('checkbox', { name: 'tam', exact: true }));
  // The page behind the dialog has a button of the same name.
  await press(page, page.getByRole('dialog').getByRole('button', { name: 'Add members' }));
  await see(page, 'Users added');
  await see(page, '3 members');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await press(page, 'Conversation details');
  await press(page, 'Add user');
  await button(page, 'Invite').waitFor();
  await type(page, 'Search', 'otto');
  await press(page, 'otto');
  await press(page, 'Invite');
  await see(page, 'Are you sure you want to invite 1 member?');
  await answer(page, 'Invite');
  await press(page, 'Conversation details');
  await memberRow(page, 'otto').getByText('Invited').waitFor();
  // Otto is listed, but an invitation doesn't count as membership, so the number stays at three.
  await see(page, 'Members (3)');
  expect(await accessibilityViolations(page)).toEqual([]);

  await press(page, 'Leave');
  await see(page, "You're the only group admin, please add another admin before leaving.");
  await answer(page, 'OK');

  await app.setRules([{ operation: membership, status: 403 }]);
  await manage(page, 'dot', 'Make Group Admin', 'Promote');
  await see(page, 'Failed, please try again');
  // The badge may show briefly before the refusal arrives, and must then go. The wait also passes
  // if it never appeared.
  await memberRow(page, 'dot').getByText('Admin').waitFor({ state: 'detached' });
  await app.setRules([]);
  await manage(page, 'dot', 'Make Group Admin', 'Promote');
  await memberRow(page, 'dot').getByText('Admin').waitFor();
  const { user } = (await app.call('dot', 'getUserByUsername', { username: 'tam' })).result;
  // The const assertion keeps the action as the literal "promote", where it would otherwise widen
  // to any string.
  const promotion = { conversationId, action: 'promote', targetZun: user.zun } as const;
  // Dot can do this because he was just made an admin. Gus's open page must pick up a change that
  // it didn't make itself.
  await app.call('dot', 'postDirectQuibGroupMembershipV3', promotion);
  await memberRow(page, 'tam').getByText('Admin').waitFor();
  await manage(page, 'tam', 'Remove from Group', 'Remove');
  await see(page, 'Members (2)');
  expect(await groupsOf('tam')).toEqual([]);

  await press(page, 'Leave');
  await answer(page, 'Leave');
  await button(page, 'New direct quib').waitFor();
  await seeNo(page, 'Choir');
  // With Tam removed and Gus gone, Dot is the only admin left.
  await eventually(async () => expect(await groupsOf('dot')).toMatchObject([{ adminZuns: [dot] }]));
});
