/** These do nothing on phones, where the app runs once; see the web version. */
export const announceChange = (_name: string) => {};
export const onChangeElsewhere = (_name: string, _listener: () => void) => () => {};
export const claim = async (_name: string, _until: Promise<unknown>) => true;
