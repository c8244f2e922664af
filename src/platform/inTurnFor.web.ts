/** Runs the tasks of one name one after another, across all tabs. A tab that is closed gives up its turn. */
export const inTurnFor = <Result>(name: string, task: () => Promise<Result>): Promise<Result> =>
  navigator.locks.request(name, task) as Promise<Result>;
