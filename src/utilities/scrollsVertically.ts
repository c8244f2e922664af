/**
 * Lets browsers scroll the page vertically, and only that way, from the view of the gesture with this config. The
 * detector's prop of the same name is lost whenever a config is set.
 */
export const scrollsVertically = <Config extends object>(config: Config): Config => ({
  touchAction: 'pan-y',
  ...config,
});
