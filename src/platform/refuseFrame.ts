/** No-op on phones; see the web version. */
export const refuseFrame = () => false;
