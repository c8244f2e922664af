/** One reason why the backend refused a request. */
export type ApiErrorBody = {
  /** For people. */
  message?: string;
  /** For the app. */
  reason?: string;
  data?: Record<string, unknown>;
};
