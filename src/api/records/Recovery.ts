/** The move of an account to a new custody key, after its recovery phrase was lost. */
export type Recovery = { id: string; completedAt?: number; adminDeniedAt?: number };
