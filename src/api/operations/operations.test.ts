import type { Operation } from './operation';
import { operations } from './operations';

const all: [string, Operation][] = Object.entries(operations);

test('the tables list every backend endpoint exactly once', () => {
  const totals: Record<string, number> = {};
  for (const [, { input, verb }] of all) totals[`${input} ${verb}`] = (totals[`${input} ${verb}`] ?? 0) + 1;
  expect(totals).toEqual({
    'body POST': 100,
    'body PUT': 76,
    'body DELETE': 43,
    'body PATCH': 14,
    'query GET': 189,
    'query POST': 4,
    'query DELETE': 2,
    'none GET': 41,
    'none PUT': 15,
    'none POST': 9,
    'none DELETE': 4,
  });

  const names = new Map<string, string[]>();
  for (const [name, { verb, path }] of all) {
    names.set(`${verb} ${path}`, [...(names.get(`${verb} ${path}`) ?? []), name]);
  }
  expect([...names].filter(([, sharers]) => sharers.length > 1)).toEqual([]);
});
