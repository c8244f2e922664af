export type XPost = { displayName: string; handle?: string };

/** "on X" as words of their own: names may hold the same letters, as "Simon Xu" does. */
const onX = /(?:^|[\s)])(?=on X(?:$|[\s:,.!?-]))/;

/** Takes a title of the form "Name (@handle) on X: …" apart. */
export const parseXPost = (title: string): XPost => {
  const [name = ''] = title.includes('on Twitter') ? title.split('on Twitter') : cutBeforeOnX(title);
  const handleStart = name.indexOf(' (@');
  if (handleStart < 0) return { displayName: name };
  const [handle] = name.slice(handleStart + 3).split(')');
  return { displayName: name.slice(0, handleStart), handle };
};

const cutBeforeOnX = (title: string) => {
  const found = onX.exec(title);
  return [found ? title.slice(0, found.index + found[0].length) : title];
};
