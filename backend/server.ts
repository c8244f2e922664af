/*
 * Starts the backend with settings from the environment, then has it say one prepared post every
 * four minutes until the list runs out.
 */
import { laterPosts } from './quibs/conversations/later';
import { startBackend } from './startBackend';

const { PORT = '4000', WEB_ROOT, CONFIRM_EMAILS, INVITE_CODE } = process.env;
const postInterval = 4 * 60_000;

const start = async () => {
  const backend = await startBackend({
    port: Number(PORT),
    webRoot: WEB_ROOT,
    confirmEmails: CONFIRM_EMAILS === '1',
    inviteCode: INVITE_CODE || undefined,
    replyTakes: 2_000,
    blockTakes: 2_000,
    log: line => console.log(line),
  });
  console.log(`Backend listening on ${backend.url}`);
  // Areas may have child processes or temporary files to clean up.
  for (const signal of ['SIGINT', 'SIGTERM']) {
    // `finally` ends the process even when closing fails.
    process.on(signal, () => backend.close().finally(() => process.exit()));
  }

  const posts = laterPosts.values();
  const timer = setInterval(() => {
    // An exhausted iterator yields an undefined value, which stops the timer. The first post comes
    // only after a full interval.
    const { value } = posts.next();
    if (value) backend.say([value]);
    else clearInterval(timer);
  }, postInterval);
};

start().catch(error => {
  console.error(`The backend could not start: ${error.message}`);
  process.exitCode = 1;
});
