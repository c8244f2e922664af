// Reads a module as Metro has transformed it: what its statements declare, export and use.
// Whatever isn't recognised counts as code that runs and that uses every export of what it imports.
const { parseSync, types } = require('@babel/core');

/** In place of an export's name: the exports object is passed around, so any export may be used. */
const everything = Symbol('everything');

// The code that Metro generates for imports and exports, without white space.
const marker = /^Object\.defineProperty\(exports,['"](__esModule)['"],\{value:true\}\);$/;
const getter =
  /^Object\.defineProperty\(exports,"([\w$]+)",\{enumerable:true,get:function\(\)\{return([\w$.()[\]]+);\}\}\);$/;
const assignment = /^exports\.([\w$]+)=[\w$]+;$/;
const exportAll =
  /^Object\.keys\((require\(_dependencyMap\[(\d+)\]\))\)\.forEach\(function\(k\)\{if\(k!=='default'&&!Object\.prototype\.hasOwnProperty\.call\(exports,k\)\)\{Object\.defineProperty\(exports,k,\{enumerable:true,get:function\(\)\{return\1\[k\];\}\}\);\}\}\);$/;
/** These helpers return an ES module's exports as they are. */
const interopHelper =
  /^function_interop\w+\(e\)\{(returne&&e\.__esModule\?e:|if\(e&&e\.__esModule\)returne;)/;
const wrapper =
  '__d(function (global, require, _$$_IMPORT_DEFAULT, _$$_IMPORT_ALL, module, exports, _dependencyMap) {';

const isNamed = (node, name) => node?.type === 'Identifier' && node.name === name;

/** The 3 of `_dependencyMap[3]`. */
const dependencyIndex = node =>
  node?.type === 'MemberExpression' && isNamed(node.object, '_dependencyMap')
    ? node.property.value
    : undefined;

/** The 3 of `require(_dependencyMap[3])`. */
const requiredIndex = node =>
  node?.type === 'CallExpression' && isNamed(node.callee, 'require')
    ? dependencyIndex(node.arguments[0])
    : undefined;

/** Whether evaluating the node can neither run other code nor throw, as reading a global can. */
const isInert = (node, locals) => {
  switch (node?.type) {
    case 'FunctionDeclaration':
    case 'FunctionExpression':
    case 'ArrowFunctionExpression':
    case 'ObjectMethod':
      return !node.computed;
    case 'Identifier':
      return locals.has(node.name);
    case 'VariableDeclaration':
      return node.declarations.every(({ id, init }) => id.type === 'Identifier' && isInert(init, locals));
    case 'ArrayExpression':
      return node.elements.every(element => isInert(element, locals));
    case 'ObjectExpression':
      return node.properties.every(property => isInert(property, locals));
    case 'ObjectProperty':
      return !node.computed && isInert(node.value, locals);
    case 'TemplateLiteral':
      return node.expressions.length === 0;
    default:
      return types.isLiteral(node);
  }
};

/** Whether the node has the form `object.name`, other than `object.hasOwnProperty` and the like. */
const isExportName = node =>
  node.type === 'MemberExpression' && !node.computed && !(node.property.name in Object.prototype);

/** What the node assigns to or deletes. */
const targetOf = node => {
  if (node.type === 'AssignmentExpression' || types.isForXStatement(node)) return node.left;
  return node.type === 'UpdateExpression' || node.operator === 'delete' ? node.argument : undefined;
};

/** Calls `visit` for the node and all below it, except property names and where `visit` returns false. */
const walk = (node, visit) => {
  if (visit(node) === false) return;
  for (const key of types.VISITOR_KEYS[node.type]) {
    const child = node[key];
    if (!child || ((key === 'key' || key === 'property') && !node.computed)) continue;
    if (!Array.isArray(child)) walk(child, visit);
    else for (const item of child) if (item) walk(item, visit);
  }
};

const declaredBy = node => Object.keys(types.getOuterBindingIdentifiers(node));

/** The variable of `var name = value;`. */
const soleVariable = ({ declarations }) =>
  declarations?.length === 1 && declarations[0].id.type === 'Identifier' ? declarations[0] : undefined;

/**
 * Returns undefined for code in another format. Names are compared without regard to scope, which can only make
 * more code count as used.
 */
const readModule = code => {
  if (!code.startsWith(wrapper)) return undefined;
  const { program } = parseSync(code, {
    babelrc: false,
    configFile: false,
    browserslistConfigFile: false,
    sourceType: 'script',
    parserOpts: { attachComment: false },
  });
  const nodes = program.body[0].expression.arguments[0].body.body;
  const textOf = ({ start, end }) => code.slice(start, Math.min(end, start + 500)).replace(/\s/g, '');

  const helpers = nodes.filter(node => node.id && interopHelper.test(textOf(node))).map(({ id }) => id.name);
  const isInterop = node => node?.type === 'CallExpression' && helpers.includes(node.callee.name);
  /** Variables that hold another module's exports. */
  const namespaces = new Map();
  const namespaceOf = node => {
    const variable = soleVariable(node);
    const index = requiredIndex(isInterop(variable?.init) ? variable.init.arguments[0] : variable?.init);
    return index === undefined ? undefined : { ...variable, index };
  };
  for (const { id, index } of nodes.flatMap(node => namespaceOf(node) ?? [])) {
    if (namespaces.has(id.name)) return undefined;
    namespaces.set(id.name, index);
  }
  const importedIndex = node =>
    node.type === 'Identifier' ? namespaces.get(node.name) : requiredIndex(node);

  const timesAssigned = new Map();
  const countAssignment = target => {
    for (const name in types.getBindingIdentifiers(target)) {
      timesAssigned.set(name, (timesAssigned.get(name) ?? 0) + 1);
    }
  };

  /** `imports` holds pairs of a dependency's index and the export used, if any. */
  const usesOf = root => {
    const names = new Set();
    const imports = [];
    const targets = new Set();
    walk(root, node => {
      const target = targetOf(node);
      if (target) targets.add(target);
      if (target ?? node.id) countAssignment(target ?? node.id);

      const readIndex = isExportName(node) && !targets.has(node) ? importedIndex(node.object) : undefined;
      const index = readIndex ?? importedIndex(node) ?? dependencyIndex(node);
      const exportName = readIndex === undefined ? everything : node.property.name;
      if (index !== undefined) imports.push([index, exportName]);
      else if (node.type === 'Identifier') names.add(node.name);
      return index === undefined;
    });
    return { names, imports };
  };

  const locals = new Set(nodes.filter(node => types.isDeclaration(node)).flatMap(declaredBy));
  const readStatement = node => {
    const namespace = namespaceOf(node);
    if (namespace) {
      const { index, init } = namespace;
      return { imports: [[index]], interop: isInterop(init) ? { index, helper: init.callee } : undefined };
    }
    if (node.type !== 'ExpressionStatement') {
      const declares = isInert(node, locals) ? declaredBy(node) : undefined;
      return { ...usesOf(node), declares };
    }
    const index = requiredIndex(node.expression);
    if (index !== undefined) return { imports: [[index]] };
    const text = textOf(node);
    const forwardsTo = exportAll.exec(text)?.[2];
    if (forwardsTo) return { imports: [[Number(forwardsTo)]], forwardsTo: Number(forwardsTo) };
    const [, exported, returns] = marker.exec(text) ?? getter.exec(text) ?? assignment.exec(text) ?? [];
    const uses = usesOf(node);
    if (exported) uses.names.delete('exports');
    return { ...uses, exported, returns };
  };

  const statements = nodes.map(node => ({ node, names: [], ...readStatement(node) }));
  const declarations = new Map();
  for (const statement of statements) {
    for (const name of statement.declares ?? []) {
      declarations.set(name, [...(declarations.get(name) ?? []), statement]);
    }
  }
  const constants = new Map();
  for (const node of nodes) {
    const name = (node.id ?? soleVariable(node)?.id)?.name;
    if (timesAssigned.get(name) === 1) constants.set(name, node);
  }
  const touchesExports = ({ names }) => [...names].some(name => name === 'exports' || name === 'module');
  const first = statements.find(({ node }) => node.type !== 'FunctionDeclaration');
  return {
    statements,
    /** By name, the statements that do nothing but declare it. */
    declarations,
    /** The declarations of the top-level names that are assigned once. */
    constants,
    /** Whether it is an ES module, all of whose exports are the statements with `exported` or `forwardsTo`. */
    isEsModule: first?.exported === '__esModule' && !statements.some(touchesExports),
  };
};

/** The places where the statement looks up a dependency's ID. */
const findLookups = ({ node }) => {
  const lookups = [];
  walk(node, child => {
    const index = dependencyIndex(child);
    if (index !== undefined) lookups.push({ start: child.start, end: child.end, index });
  });
  return lookups;
};

module.exports = { everything, findLookups, readModule };
