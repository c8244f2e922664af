/** Runs tasks one after another, in the order of the calls. A failure doesn't stop the later ones. */
export const createQueue = () => {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(task: () => Promise<Result>) => {
    const current = last.then(task);
    last = current.catch(() => {});
    return current;
  };
};
