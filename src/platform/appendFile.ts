import { File } from 'expo-file-system';
import type { LocalFile } from './localFile';

/** Adds a file of this phone to a form, under a name of its own. */
export const appendFile = async (form: FormData, field: string, { uri, name, type }: LocalFile) => {
  const file: Pick<Blob, 'arrayBuffer'> = new File(uri);
  const part = { name, type, bytes: async () => new Uint8Array(await file.arrayBuffer()) };
  // A form takes anything that can give its bytes, which its types don't say.
  form.append(field, part as unknown as Blob);
};
