/*
 * Counts how often the app's own components render while something happens on the page, and names
 * them by their source. The page's meter does the counting; `recordRenders` then asks the debugger
 * where each recorded function sits in the built script, and follows the source map to a file and
 * line. Counts and places are joined by index, so both lists must keep the recording's order until
 * then.
 */
import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import { basename, join } from 'node:path';
import { root } from '../../processes';
import type { RenderCounts } from './meter';
import { sum } from './report';
import { type SlowPage, webRoot } from './session';

export type Renders = RenderCounts & { name: string; file: string };

type FunctionLocation = { scriptId: string; lineNumber: number; columnNumber: number };

const sourceMaps = new Map<string, SourceMap>();

/**
 * Many components can share a script, so each map is parsed once and kept by its path.
 */
const readSourceMap = (scriptUrl: string) => {
  const file = join(webRoot, `${new URL(scriptUrl).pathname}.map`);
  const map = sourceMaps.get(file) ?? new SourceMap(JSON.parse(readFileSync(file, 'utf8')));
  sourceMaps.set(file, map);
  return map;
};

/** The build is minified, so a component's name is read from its line in the source. Libraries' are left out. */
const findInSource = (scriptUrl: string, { lineNumber, columnNumber }: FunctionLocation) => {
  const entry = readSourceMap(scriptUrl).findEntry(lineNumber, columnNumber);
  if (!('originalSource' in entry) || !entry.originalSource.startsWith('/src/')) return undefined;
  const file = entry.originalSource.slice(1);
  const line = readFileSync(join(root, file), 'utf8').split('\n')[entry.originalLine];
  const name = line?.match(/(?:const|function|class) ([A-Z]\w*)/)?.[1];
  // `originalLine` counts from zero: a component without a recognised name at index 41 of
  // `List.tsx` is called `List.tsx:42`.
  return { name: name ?? `${basename(file)}:${entry.originalLine + 1}`, file };
};

/** Where each recorded component is defined, in the order of the recording. */
const locateComponents = async ({ devTools }: SlowPage) => {
  const urls = new Map<string, string>();
  const noteScript = ({ scriptId, url }: { scriptId: string; url: string }) => urls.set(scriptId, url);
  // Enabling the debugger reports the scripts that are already loaded, so the listener must be
  // there first. Otherwise no script ID would lead to a URL.
  devTools.on('Debugger.scriptParsed', noteScript);
  await devTools.send('Debugger.enable');
  devTools.off('Debugger.scriptParsed', noteScript);

  const inspect = (objectId = '') =>
    devTools.send('Runtime.getProperties', { objectId, ownProperties: true });
  const list = await devTools.send('Runtime.evaluate', { expression: 'meter.recorded.components' });
  // An array's own `length` is not enumerable. Left in, it would add a place that belongs to no
  // count.
  const components = (await inspect(list.result.objectId)).result.filter(({ enumerable }) => enumerable);
  const places = await Promise.all(
    components.map(async ({ value }) => {
      const { internalProperties } = await inspect(value?.objectId);
      const location: FunctionLocation | undefined = internalProperties?.find(
        ({ name }) => name === '[[FunctionLocation]]',
      )?.value?.value;
      const url = location && urls.get(location.scriptId);
      return url ? findInSource(url, location) : undefined;
    }),
  );
  await devTools.send('Debugger.disable');
  return places;
};

/**
 * The app's own components that mounted or re-rendered until `act` resolved, most re-renders first. Recording slows
 * the page down: measure times in a separate run.
 */
export const recordRenders = async (slow: SlowPage, act: () => Promise<unknown>): Promise<Renders[]> => {
  await slow.page.evaluate(() => window.meter.startRecording());
  await act();
  await slow.page.evaluate(() => window.meter.stopRecording());
  const counts = await slow.page.evaluate(() => window.meter.recorded.counts);
  const places = await locateComponents(slow);
  // Components without a place are dropped only here, since leaving them out earlier would shift
  // the indexes.
  return counts
    .flatMap((count, index) => (places[index] ? { ...places[index], ...count } : []))
    .sort((a, b) => b.rerenders - a.rerenders);
};

const mostNames = 8;

/** For `report`: "12 re-renders (Quib 2, Avatar 2, …), 3 mounts". */
export const describeRenders = (renders: Renders[]) => {
  // Components that only mounted get no name, but the totals include them and the names cut off
  // after the eighth.
  const names = renders.flatMap(({ name, rerenders }) => (rerenders ? `${name} ${rerenders}` : []));
  const shown = names.length > mostNames ? [...names.slice(0, mostNames), '…'] : names;
  const total = (kind: keyof RenderCounts) => sum(renders.map(counts => counts[kind]));
  return `${total('rerenders')} re-renders${shown.length ? ` (${shown.join(', ')})` : ''}, ${total('mounts')} mounts`;
};
