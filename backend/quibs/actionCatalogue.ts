/*
 * Defines the actions that can be run on a quib, together with the replies their outside services
 * would give. One helper builds the entries, so the URL that identifies an action is also the one
 * its post goes to. Running an action means calling its run function with the quib, which returns
 * a message, a message with a link, or a frame. Nothing here sends a request to those services.
 * The order of the list carries meaning, so a new entry belongs where its popularity puts it.
 */
import type { QuibActionResponse } from '@/api/operations/quibActions';
import type { CatalogueAction } from '@/api/records/QuibAction';
import { frameOf } from '../miniApps/olderFrames/frames';
import { seedLibrary } from '../miniApps/olderFrames/servers';
import type { Quib } from './state';

/**
 * A message reply has no type field, while a frame reply has type 'frame', so that field tells the
 * two apart. The frame shape is taken from the API's response type and follows it when it changes.
 */
type Reply = { message: string; link?: string } | Extract<QuibActionResponse['response'], { type: 'frame' }>;

/**
 * Adds two things to the API's record: the full URL that identifies the action, and the function
 * that stands for the service's answer. A function can't be sent as JSON, so run is of use on the
 * server alone.
 */
export type ListedAction = CatalogueAction & { actionUrl: string; run: (quib: Quib) => Reply };

/**
 * A string for run is shorthand for a fixed message, and a function is for replies that depend on
 * the quib or are built when the action runs. The description is a required argument even when it
 * is undefined, so leaving out an action's metadata has to be written down.
 */
const listed = (
  name: string,
  octicon: string,
  address: string,
  description: string | undefined,
  run: string | ListedAction['run'],
): ListedAction => {
  // The address is given without a scheme. Keep the host and path together unique in the list: the
  // two counting actions share a host and differ in their path alone.
  const actionUrl = `https://${address}`;
  // Callers don't need to know which form was passed, because a string is wrapped here in a
  // function that ignores the quib. 'Filed on your workbench' becomes a reply with just that
  // message.
  return {
    name,
    octicon,
    description,
    actionUrl,
    action: { actionType: 'post', postUrl: actionUrl },
    run: typeof run === 'string' ? () => ({ message: run }) : run,
  };
};

/**
 * Counts runs of characters between white space, so 'Soup, at last!' is 3 words and punctuation
 * standing on its own counts as one. Text that is empty or blank has no match, and the fallback
 * makes that 0.
 */
const wordsOf = ({ text }: Quib) => text.match(/\S+/g)?.length ?? 0;

/** Stands in for the outside services, most popular first. Those without a description have no metadata. */
export const actionCatalogue = [
  listed(
    'Remind me tomorrow',
    'clock',
    'reminders.example/tomorrow',
    'Brings a quib back to you in the morning.',
    'You will hear from me tomorrow',
  ),
  listed('Read it aloud', 'unmute', 'aloud.example/read', 'A calm voice reads the quib to you.', () => ({
    message: 'Ready to listen',
    link: 'https://aloud.example/listen',
  })),
  listed('Count the words', 'number', 'tally.example/words', 'Settles who really kept it short.', quib => ({
    message: `Words: ${wordsOf(quib)}`,
  })),
  listed('Give a gold star', 'star', 'goldstar.example/give', undefined, ({ author }) => ({
    message: `A gold star for @${author.username}`,
  })),
  listed(
    'Save the recipe',
    'book',
    'larder.example/save',
    'Keeps a recipe with its ingredients sorted by shelf.',
    'Saved to your larder',
  ),
  listed(
    'Name that bird',
    'telescope',
    'hedgerow.example/identify',
    'Asks the birders what is in the picture.',
    'Sent to the birders',
  ),
  listed(
    'Plan the walk',
    'location',
    'footpaths.example/plan',
    'Turns the places in a quib into a route.',
    ({ hash }) => ({ message: 'Your route is ready', link: `https://footpaths.example/routes/${hash}` }),
  ),
  listed('Send a coffee', 'heart', 'kettle.example/send', undefined, 'One coffee, on its way'),
  listed(
    'Count the replies',
    'comment-discussion',
    'tally.example/replies',
    'How big a conversation did this start?',
    ({ replies }) => ({ message: `Replies: ${replies.length}` }),
  ),
  listed(
    'Add to calendar',
    'calendar',
    'almanac.example/add',
    'Finds the date in a quib and pencils it in.',
    'Pencilled in',
  ),
  listed(
    'Translate',
    'globe',
    'phrasebook.example/translate',
    'Opens the quib in your own language.',
    ({ hash }) => ({ message: 'Translated', link: `https://phrasebook.example/${hash}` }),
  ),
  listed(
    'Make a postcard',
    'image',
    'postbox.example/card',
    'Prints a quib on card and posts it to a friend.',
    'Your postcard is at the printer',
  ),
  listed(
    'Add to reading list',
    'bookmark',
    'nightstand.example/add',
    'Puts the book or article on your nightstand.',
    'On your nightstand',
  ),
  listed(
    'Check the sky',
    'moon',
    'clearnights.example/check',
    'Tells you whether you could see it tonight.',
    'Clear from eleven',
  ),
  listed('Report a bug', 'bug', 'workbench.example/file', undefined, 'Filed on your workbench'),
  listed(
    'Water reminder',
    'sun',
    'windowsill.example/water',
    'Adds the plant to your watering round.',
    'Added to your round',
  ),
  listed(
    'Archive a copy',
    'archive',
    'attic.example/keep',
    'Keeps a dated copy of the quib.',
    'Stored in the attic',
  ),
  listed(
    'Borrow the seeds',
    'package',
    'seedlibrary.example/action',
    'Reserves a packet of what you see growing.',
    () => ({ type: 'frame', frame: frameOf(seedLibrary) }),
  ),
];
