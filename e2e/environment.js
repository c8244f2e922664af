// Resolved from Jest's runner: the copy at the top of node_modules is React Native's, a major version behind.
const { TestEnvironment } = require(
  require.resolve('jest-environment-node', { paths: [require.resolve('jest-runner')] }),
);

/** Lets `afterEach` hooks see whether the test failed, which Jest otherwise doesn't tell them. */
module.exports = class extends TestEnvironment {
  handleTestEvent(event) {
    if (event.name === 'test_start') this.global.currentTest = event.test;
  }
};
