/** What people should see of a change of a stack's screens, given by their keys. A replaced screen just changes. */
export const describeChange = (before: readonly string[], after: readonly string[]) => {
  const [old, current] = [before.at(-1), after.at(-1)];
  if (old === undefined || current === undefined || old === current) return undefined;
  const isOldKept = after.includes(old);
  const wasCurrentThere = before.includes(current);
  if (isOldKept && !wasCurrentThere) return 'opened';
  if (wasCurrentThere && !isOldKept) return 'closed';
  return undefined;
};
