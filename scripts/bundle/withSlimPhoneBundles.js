const { slimModules } = require('./slimModules');

/** Only a bundle that holds the whole app shows which exports are unused. */
const isPhoneRelease = ({ transformOptions: { platform, dev } }, options) =>
  (platform === 'android' || platform === 'ios') &&
  !dev &&
  !options.includeAsyncPaths &&
  !options.serializerOptions?.splitChunks;

const withCode = (module, code) => {
  const [output] = module.output;
  return { ...module, dependencies: new Map(), output: [{ ...output, data: { ...output.data, code } }] };
};

const dependencyOn = path => ({
  absolutePath: path,
  data: { name: path, data: { asyncType: null, locs: [] } },
});

/** Returns a copy: Metro reuses its graph. */
const slimGraph = (entryPoint, graph, { runBeforeMainModule, createModuleId }) => {
  // IDs are handed out on first request. Keep them in Metro's order.
  for (const path of graph.dependencies.keys()) createModuleId(path);
  const sources = new Map(
    [...graph.dependencies].map(([path, { output, dependencies }]) => [
      path,
      { code: output[0].data.code, dependencies: [...dependencies.values()].map(item => item.absolutePath) },
    ]),
  );
  // Pictures and fonts all stay, because the list for over-the-air updates is made from Metro's own graph.
  const assets = [...graph.dependencies.values()].filter(
    ({ output }) => output[0].type === 'js/module/asset',
  );
  const entryPoints = [entryPoint, ...runBeforeMainModule, ...assets.map(({ path }) => path)];
  const slimmed = slimModules(sources, entryPoints, createModuleId);
  const modules = new Map();
  for (const [path, module] of graph.dependencies) {
    const code = slimmed.get(path);
    if (slimmed.has(path)) modules.set(path, code ? withCode(module, code) : module);
  }
  // Expo collects a bundle's modules from the entry point, and the others no longer list their dependencies.
  const entry = modules.get(entryPoint);
  const all = [...modules.keys()].map(path => [path, dependencyOn(path)]);
  modules.set(entryPoint, { ...entry, dependencies: new Map([...entry.dependencies, ...all]) });
  return { ...graph, dependencies: modules };
};

/** Wraps Metro's serializer, which `expo export` and the Gradle and Xcode builds all go through. */
const withSlimPhoneBundles = serialize => (entryPoint, preModules, graph, options) =>
  serialize(
    entryPoint,
    preModules,
    isPhoneRelease(graph, options) ? slimGraph(entryPoint, graph, options) : graph,
    options,
  );

module.exports = { withSlimPhoneBundles };
