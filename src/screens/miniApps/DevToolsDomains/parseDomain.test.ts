/*
 * Pins down which texts pass as a domain.
 */
import { parseDomain } from './parseDomain';

test('only a bare host name is a domain', () => {
  expect(['a-1.b.example', 'https://a.example'].map(parseDomain)).toEqual(['a-1.b.example', 'a.example']);
  // Inputs the parser accepts would survive the filter, so an empty list means all were refused.
  const others = ['http://a.example', 'a.example:80', 'a.example/', 'a.example.', 'A.example', 'example', ''];
  expect(others.filter(parseDomain)).toEqual([]);
});
