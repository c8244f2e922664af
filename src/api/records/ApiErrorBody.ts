/** One error in a backend error response. */
export type ApiErrorBody = {
  /** User-facing. */
  message?: string;
  /** Machine-readable. */
  reason?: string;
  data?: Record<string, unknown>;
};
