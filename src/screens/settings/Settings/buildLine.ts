type Build = {
  nativeApplicationVersion: string | null;
  nativeBuildVersion: string | null;
  releaseChannel: string | null;
};

/** Browsers have no native version. Only admins see the update channel. */
export const buildLine = (
  { nativeApplicationVersion, nativeBuildVersion, releaseChannel }: Build,
  isAdmin: boolean,
) => {
  const build = nativeApplicationVersion
    ? `Build v${nativeApplicationVersion} (${nativeBuildVersion})`
    : 'Web build';
  return isAdmin && releaseChannel ? `${build} ${releaseChannel}` : build;
};
