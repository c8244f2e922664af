import { createQueue } from '@/utilities/createQueue';

const queues = new Map<string, ReturnType<typeof createQueue>>();

/** Runs the tasks of one name one after another; in a browser, across its tabs. */
export const inTurnFor = <Result>(name: string, task: () => Promise<Result>): Promise<Result> => {
  const queue = queues.get(name) ?? createQueue();
  queues.set(name, queue);
  return queue(task);
};
