/** "on X" as words of their own: names may hold the same letters, as "Simon Xu" does. */
const onX = /(?<=^|[\s)])on X(?=$|[\s:,.!?-])/;

/** Takes a title of the form "Name (@handle) on X: …" apart. */
export const parseXPost = (title: string): { displayName: string; handle?: string } => {
  const [name = ''] = title.split(title.includes('on Twitter') ? 'on Twitter' : onX);
  const handleStart = name.indexOf(' (@');
  if (handleStart < 0) return { displayName: name };
  const [handle] = name.slice(handleStart + 3).split(')');
  return { displayName: name.slice(0, handleStart), handle };
};
