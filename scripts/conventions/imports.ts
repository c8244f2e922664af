import { posix } from 'node:path';

/** The top-level entries of `src`, lowest first. Each may import from its own layer and from those before it. */
const layers = [
  ['settings', 'assets', 'platform', 'utilities'],
  ['errors', 'storage', 'analytics'],
  ['api'],
  ['cryptography'],
  ['account'],
  ['state'],
  ['directQuibs', 'wallet', 'miniapps'],
  ['routing'],
  ['components'],
  ['screens'],
  ['navigation'],
  ['app'],
  // Last, so that no app code can import it.
  ['testing'],
];

const layerOf = (folder: string) => layers.findIndex(layer => layer.includes(folder));

/** The path from the project's root that an import points to; undefined for a package. */
const resolveImport = (file: string, source: string) => {
  if (source.startsWith('@/')) return posix.join('src', source.slice(2));
  return source.startsWith('.') ? posix.join(posix.dirname(file), source) : undefined;
};

const split = (path: string) => {
  const [root, folder = '', area] = path.split('/');
  return { root, folder: folder.replace(/\..*/, ''), area };
};

export const checkLocation = (file: string) => {
  const { folder } = split(file);
  if (layerOf(folder) === -1) return `src/${folder} is in no layer: add it to scripts/conventions/imports.ts`;
};

/** What is wrong with an import in a file of `src`, if anything. */
export const checkImport = (file: string, source: string) => {
  const target = resolveImport(file, source);
  if (target === undefined) return;
  const [from, to] = [split(file), split(target)];
  const allowed = layers.slice(0, layerOf(from.folder) + 1).flat();
  if (to.root !== 'src' || !allowed.includes(to.folder)) return `${from.folder} may not import ${target}`;
  if (from.folder === 'screens' && to.folder === 'screens' && from.area !== to.area) {
    return `${target} belongs to another area: move what both need to src/components`;
  }
};
