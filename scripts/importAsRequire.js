/** A Babel plugin for Jest, which can't run `import()`: makes it a deferred `require`, much as it is on a phone. */
module.exports = ({ template }) => ({
  visitor: {
    Import: ({ parentPath: call }, { file }) => {
      const interop = file.addHelper('interopRequireWildcard');
      const [source] = call.node.arguments;
      call.replaceWith(template.expression.ast`Promise.resolve().then(() => ${interop}(require(${source})))`);
    },
  },
});
