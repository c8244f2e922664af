/** Runs a write whose outcome is shown already; when it fails, that is taken back. */
export const undoOnFailure = async <Answer>(
  write: () => Promise<Answer>,
  ...undos: (() => void)[]
): Promise<Answer> => {
  try {
    return await write();
  } catch (error) {
    for (const undo of undos) undo();
    throw error;
  }
};
