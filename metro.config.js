const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// A module runs when something of it is first used: the start needn't wait for screens that nobody has opened.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The key library brings the words of recovery phrases in ten languages; the app makes and reads English ones.
const foreignWords = /^@scure\/bip39\/wordlists\/(?!english)/;
config.resolver.resolveRequest = (context, name, platform) =>
  foreignWords.test(name) ? { type: 'empty' } : context.resolveRequest(context, name, platform);

// The app's logs stay in the browser console and the phone's dev tools. In the terminal they would bury the
// sign-in phrase and the backend's e-mails.
config.server.forwardClientLogs = false;

module.exports = config;
