import type { Area } from './area';

/** Who may call a handler. */
type Access = 'public' | 'account' | 'member';

// The handler tables tie each handler to its own input, which a lookup by name can't express.
type AnyHandler = (context: object) => unknown;

const uniqueMap = <Value>(kind: string, entries: (readonly [area: string, key: string, value: Value])[]) => {
  const owners = new Map<string, string>();
  for (const [area, key] of entries) {
    if (owners.has(key)) throw new Error(`Duplicate ${kind} "${key}" in ${owners.get(key)} and ${area}`);
    owners.set(key, area);
  }
  return new Map(entries.map(([, key, value]) => [key, value]));
};

const matches = (pattern: string, method: string, path: string) => {
  const [wantedMethod, wantedPath = ''] = pattern.split(' ');
  if (wantedMethod !== '*' && wantedMethod !== method) return false;
  return wantedPath.endsWith('*') ? path.startsWith(wantedPath.slice(0, -1)) : path === wantedPath;
};

/** Exact paths first, then the longest prefix, so that the order of the areas doesn't matter. */
const bySpecificity = (a: string, b: string) =>
  Number(a.endsWith('*')) - Number(b.endsWith('*')) ||
  b.slice(b.indexOf(' ')).length - a.slice(a.indexOf(' ')).length;

/** Joins the areas' tables, and throws if a handler or route is defined twice. */
export const createRegistry = (areas: Record<string, Area>) => {
  const collect = <Value>(tablesOf: (area: Area) => (Record<string, Value> | undefined)[] | undefined) =>
    Object.entries(areas).flatMap(([name, area]) =>
      (tablesOf(area) ?? []).flatMap(table =>
        Object.entries(table ?? {}).map(([key, value]) => [name, key, value] as const),
      ),
    );
  const handlersFor = (access: Access, field: 'handlers' | 'accountHandlers' | 'publicHandlers') =>
    collect<unknown>(area => area[field]).map(
      ([area, name, handle]) => [area, name, { access, handle: handle as AnyHandler }] as const,
    );
  const routes = uniqueMap(
    'route',
    collect(area => [area.routes]),
  );
  const patterns = [...routes.keys()].sort(bySpecificity);

  return {
    areas: Object.values(areas),
    handlers: uniqueMap('handler', [
      ...handlersFor('public', 'publicHandlers'),
      ...handlersFor('account', 'accountHandlers'),
      ...handlersFor('member', 'handlers'),
    ]),
    streamHandlers: uniqueMap(
      'stream handler',
      collect(area => [area.streamHandlers]),
    ),
    sites: uniqueMap(
      'site',
      collect(area => [area.sites]),
    ),
    findRoute: (method: string, path: string) =>
      routes.get(patterns.find(pattern => matches(pattern, method, path)) ?? ''),
  };
};

export type Registry = ReturnType<typeof createRegistry>;
