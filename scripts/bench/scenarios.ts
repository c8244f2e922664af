import { conversation } from './conversation';
import { feed } from './feed';
import { start } from './start';
import type { Scenario } from './tools/session';
import { wallet } from './wallet';

/** Under the names that `npm run bench -- <name>` takes. */
export const scenarios: Record<string, Scenario> = { start, feed, conversation, wallet };
