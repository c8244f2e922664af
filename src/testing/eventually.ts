const timeout = 30_000;
const interval = 25;

/** Retries until `check` stops throwing and returns its result. After the timeout, throws its last error. */
export const eventually = async <Result>(check: () => Result | Promise<Result>): Promise<Result> => {
  const deadline = Date.now() + timeout;
  while (Date.now() < deadline) {
    try {
      return await check();
    } catch {
      await new Promise(resolve => setTimeout(resolve, interval));
    }
  }
  return check();
};
