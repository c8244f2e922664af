/** Matches "on X" as whole words only, since names such as "Simon Xu" contain it. */
const onX = /(?<=^|[\s)])on X(?=$|[\s:,.!?-])/;

/** Parses a title of the form "Name (@handle) on X: …". */
export const parseXPost = (title: string): { displayName: string; handle?: string } => {
  const [name = ''] = title.split(title.includes('on Twitter') ? 'on Twitter' : onX);
  const handleStart = name.indexOf(' (@');
  if (handleStart < 0) return { displayName: name };
  const [handle] = name.slice(handleStart + 3).split(')');
  return { displayName: name.slice(0, handleStart), handle };
};
