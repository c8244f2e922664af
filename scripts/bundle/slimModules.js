// Metro bundles every module that is imported, whole, and gives each export a getter. In Hermes bytecode that adds
// up to megabytes. With inline requires, an export that nobody reads never runs, and neither do the modules that
// only it imports, so they can go without a change in behaviour. Every statement that could run stays, in order.
// The one assumption, which other bundlers make too: an export doesn't reach its neighbours through `this`.
const { everything, findLookups, readModule } = require('./readModule');

/** Follows the uses from the entry points, and returns what is needed of each module that can be reached. */
const trace = (modules, entryPoints) => {
  const reached = new Map();
  /** Work to do: a module, and the export that is used, if any. */
  const pending = entryPoints.map(path => [reach(path), everything]);

  function reach(path) {
    // An optional dependency may be missing.
    if (modules.has(path) && !reached.has(path)) {
      const { code, dependencies } = modules.get(path);
      reached.set(path, { ...readModule(code), dependencies, used: new Set(), kept: new Set() });
    }
    return reached.get(path);
  }

  const dependencyOf = (state, index) => reach(state.dependencies[index]);

  const keep = (state, statement) => {
    if (state.kept.has(statement)) return;
    state.kept.add(statement);
    const { imports, interop, forwardsTo } = statement;
    const names = [...statement.names];
    for (const [index, name] of imports) pending.push([dependencyOf(state, index), name]);
    if (interop) {
      interop.isNeeded = !dependencyOf(state, interop.index)?.isEsModule;
      if (interop.isNeeded) names.push(interop.helper.name);
    }
    if (forwardsTo !== undefined) {
      for (const end of [state, dependencyOf(state, forwardsTo)]) if (end) end.isInExportAll = true;
    }
    const declarations = names.flatMap(name => state.declarations.get(name) ?? []);
    for (const declaration of declarations) keep(state, declaration);
  };

  const use = (state, name) => {
    if (state.used.has(name)) return;
    state.used.add(name);
    if (!state.statements) {
      pending.push(...state.dependencies.map(path => [reach(path), everything]));
      return;
    }
    for (const statement of state.statements) {
      const { exported, declares, forwardsTo } = statement;
      if (exported ? name === everything || name === exported : !declares) keep(state, statement);
      if (forwardsTo !== undefined) pending.push([dependencyOf(state, forwardsTo), name]);
    }
  };

  while (pending.length) {
    const [state, name] = pending.pop();
    if (state) use(state, state.isEsModule ? name : everything);
  }
  return reached;
};

/** Turns a constant's getter into an assignment, which is smaller and faster. */
const replaceGetter = ({ node: { start, end }, exported, returns }, { used, constants, isInExportAll }) => {
  const declaration = constants.get(returns);
  // Code that gets hold of the exports object could tell the difference, by writing to it.
  if (!declaration || used.has(everything) || exported === '__proto__') return undefined;
  const text = `exports.${exported} = ${returns};`;
  if (declaration.type === 'FunctionDeclaration') return [{ start, end, text }];
  return [
    // An `export *` looks at the keys, and may do so before the declaration has run.
    { start, end, text: isInExportAll ? `exports.${exported} = void 0;` : '' },
    { start: declaration.end, end: declaration.end, text },
  ];
};

/** Writes the IDs into the code, so that the module needs no list of them. */
const inlineIds = (statement, { dependencies }, idOf) =>
  findLookups(statement).map(({ start, end, index }) => {
    const path = dependencies[index];
    return { start, end, text: JSON.stringify(path ? idOf(path) : null).padEnd(end - start) };
  });

const editsOf = (statement, state, idOf) => {
  if (!state.kept.has(statement)) return [{ start: statement.node.start, end: statement.node.end, text: '' }];
  const edits = replaceGetter(statement, state) ?? inlineIds(statement, state, idOf);
  if (!statement.interop || statement.interop.isNeeded) return edits;
  const { start, end } = statement.interop.helper;
  return [...edits, { start, end, text: ' '.repeat(end - start) }];
};

/** The remaining code keeps its lines and columns, so the module's source map still holds. */
const applyEdits = (code, edits) => {
  let result = '';
  let position = 0;
  for (const { start, end, text } of edits.sort((a, b) => a.start - b.start || a.end - b.end)) {
    result += code.slice(position, start) + text + code.slice(start, end).replace(/[^\n]+/g, '');
    position = end;
  }
  return result + code.slice(position);
};

/**
 * Takes a map from each module's path to its `code` and the paths of its `dependencies`. Returns the modules that
 * can run, as a map from path to new code, or to undefined where the code has to stay as it is.
 */
const slimModules = (modules, entryPoints, idOf) =>
  new Map(
    [...trace(modules, entryPoints)].map(([path, state]) => {
      const edits = state.statements?.flatMap(statement => editsOf(statement, state, idOf));
      return [path, edits && applyEdits(modules.get(path).code, edits)];
    }),
  );

module.exports = { slimModules };
