/*
 * Reads the local file through fetch, then appends it under its own name and type.
 */
import type { LocalFile } from './localFile';

export const appendFile = async (form: FormData, field: string, { uri, name, type }: LocalFile) => {
  const content = await (await fetch(uri)).blob();
  form.append(field, new File([content], name, { type }));
};
