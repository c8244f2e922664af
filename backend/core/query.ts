/*
 * Converts a URL's query by the operation's declared types, and answers 400 for values that don't
 * fit.
 */
import { type Operation, pageQueryTypes } from '@/api/operations/operation';
import { HttpError } from './handler';

const parsers = {
  // Blank text is refused explicitly, since `Number('')` is 0.
  number: (text: string) => (text.trim() && Number.isFinite(Number(text)) ? Number(text) : undefined),
  boolean: (text: string) => (text === 'true' || text === 'false' ? text === 'true' : undefined),
  // Drops empty items, so "a,,b" gives two and "" an empty list.
  list: (text: string) => text.split(',').filter(Boolean),
};

/** Converts query values to the types that the operation declares; all others stay strings. */
export const parseQuery = ({ queryTypes }: Operation, query: URLSearchParams) => {
  // The operation's own types override the paging ones.
  const types = new Map(Object.entries({ ...pageQueryTypes, ...queryTypes }));
  return Object.fromEntries(
    [...query].map(([name, text]) => {
      const type = types.get(name);
      const value = type ? parsers[type](text) : text;
      if (value === undefined) throw new HttpError(400, 'invalid_query', `${name} must be a ${type}`);
      return [name, value];
    }),
  );
};
