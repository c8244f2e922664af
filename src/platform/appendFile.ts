import { File } from 'expo-file-system';
import type { LocalFile } from './localFile';

/** Appends a local file to a form under the given name. */
export const appendFile = async (form: FormData, field: string, { uri, name, type }: LocalFile) => {
  const file: Pick<Blob, 'arrayBuffer'> = new File(uri);
  const part = { name, type, bytes: async () => new Uint8Array(await file.arrayBuffer()) };
  // `FormData` accepts any object that provides its bytes, although its types don't say so.
  form.append(field, part as unknown as Blob);
};
