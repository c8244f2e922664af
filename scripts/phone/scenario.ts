/*
 * Plays one long session on the phone: signing in, using the app, following links, then opening
 * the routes signed in and signed out. The steps find buttons by what the screen says, and wait
 * with `see` until the result shows. They share the app's state, and each starts on the screen
 * where the one before ended, so their order matters.
 */
import { seededPhrase } from '../../backend/seededPhrase';
import { leaveLink, openLink } from './native/reactNative';
import { openSignedInRoutes, openSignedOutRoutes } from './routes';
import { press, see, type } from './screen';
import { relaunch } from './startPhone';

const signIn = async () => {
  await press('Sign in');
  await press('Use recovery phrase');
  // `type` fills the last visible text field, so the right screen must be there first.
  await see(/^Lost recovery phrase/);
  await type(seededPhrase);
  await press('Continue');
  await see('Open menu');
};

const like = async () => {
  // A string has to match the whole label, so this doesn't find "Unlike".
  await press('Like');
  await see('Unlike');
};

const publishQuib = async () => {
  await press('New quib');
  await type('Written on a phone');
  await press('Quib');
  await press('Quib now');
  await see(/^Quib created successfully/);
};

const pinToProfile = async () => {
  // The pattern lets the tab's label go on after "Home".
  await press(/^Home/);
  await press('Open menu');
  await press('@juniper');
  await see('Quibs + Replies');
  await press('More');
  await press('Pin to profile');
  await see('Pinned');
  await press('Go back');
  await see('Open menu');
};

const sendMessage = async () => {
  await press(/^Direct ?Quibs/);
  await see('New direct quib');
  await press('tove');
  await see('Write a message');
  await type('Are you there?');
  await press('Send');
  await see('Are you there?');
  await press('Go back');
};

/** Opens at its newest message. */
const openLongConversation = async () => {
  await press('Slow trains');
  await see(/teodor changed group name/);
  await press('Go back');
  await see('New direct quib');
};

/** The next sign-in must not open it again. */
const followLink = async () => {
  openLink('https://vellomire.com/pilar');
  await see('@pilar');
  await press('Go back');
  await see('New direct quib');
};

const launchByLink = async () => {
  leaveLink('https://vellomire.com/tove');
  // Only the surface starts anew. The JavaScript and its storage live on, so the app is still
  // signed in.
  relaunch();
  await see('@tove');
  await press('Go back');
  await see('Open menu');
};

const signOut = async () => {
  await press(/^Home/);
  await press('Open menu');
  await press('Settings');
  await press('Log out');
  await see('Create account');
};

/** What is done on the phone. `check` is called with the name of each part once it is over. */
export const playScenario = async (records: object, check: (step: string) => void) => {
  // The first one opens the list of conversations, and each ends there for the next.
  const inConversations = [sendMessage, openLongConversation, followLink];
  for (const step of [
    signIn,
    like,
    publishQuib,
    pinToProfile,
    ...inConversations,
    launchByLink,
    signOut,
    signIn,
  ]) {
    await step();
    // The function's own name is what an error message shows.
    check(step.name);
  }
  await openSignedInRoutes(records, check);
  // Leaves the app at its start, where the signed-out routes can be pushed.
  await signOut();
  await openSignedOutRoutes(check);
};
