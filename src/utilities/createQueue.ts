/** Runs tasks one after another, in the order of the calls. A failure doesn't stop the later ones. */
export const createQueue = () => {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(task: () => Promise<Result>) => {
    const current = last.then(task);
    last = current.catch(() => {});
    return current;
  };
};

/** A queue for each name. */
export const createQueues = () => {
  const queues = new Map<string, ReturnType<typeof createQueue>>();
  return <Result>(name: string, task: () => Promise<Result>) => {
    const queue = queues.get(name) ?? createQueue();
    queues.set(name, queue);
    return queue(task);
  };
};

/** Runs at most so many tasks at a time, in the order of the calls. */
export const createWideQueue = (width: number) => {
  let running = 0;
  const waiting: (() => void)[] = [];
  return {
    run: async <Result>(task: () => Promise<Result>) => {
      if (running < width) running += 1;
      else await new Promise<void>(start => waiting.push(start));
      try {
        return await task();
      } finally {
        const startNext = waiting.shift();
        if (startNext) startNext();
        else running -= 1;
      }
    },
    /** Tasks that haven't started never do. */
    clear: () => {
      waiting.length = 0;
    },
  };
};
