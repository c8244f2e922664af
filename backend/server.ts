import { saidLater } from './quibs/conversations/later';
import { startBackend } from './startBackend';

const { PORT = '4000', WEB_ROOT, CONFIRM_EMAILS } = process.env;
const pauseBetweenNews = 4 * 60_000;

const start = async () => {
  const backend = await startBackend({
    port: Number(PORT),
    webRoot: WEB_ROOT,
    confirmEmails: CONFIRM_EMAILS === '1',
    log: line => console.log(line),
  });
  console.log(`The backend answers at ${backend.url}`);

  const news = saidLater.values();
  const timer = setInterval(() => {
    const { value } = news.next();
    if (value) backend.say([value]);
    else clearInterval(timer);
  }, pauseBetweenNews);
};

start().catch(error => {
  console.error(`The backend could not start: ${error.message}`);
  process.exitCode = 1;
});
