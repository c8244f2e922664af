/**
 * Refers to a file by its URI; the size may be absent.
 */
export type LocalFile = { uri: string; name: string; type: string; size?: number };
