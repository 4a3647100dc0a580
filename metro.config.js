const { writeFileSync } = require('node:fs');
const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');
const { withStorybook } = require('@storybook/react-native/metro/withStorybook');
const { withUniwindConfig } = require('uniwind/metro');

const config = getDefaultConfig(__dirname);

config.resolver.resolveRequest = (context, name, platform) => {
  // The entry that Metro picks for tslib fails when echarts loads it.
  if (name === 'tslib') {
    return context.resolveRequest({ ...context, unstable_enablePackageExports: false }, 'tslib/tslib.es6.js', platform);
  }
  if (name === 'culori' && platform === 'web') {
    return { type: 'sourceFile', filePath: path.join(__dirname, 'src/theme/uniwindColors.ts') };
  }
  return context.resolveRequest(context, name, platform);
};

const escape = (text) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
const unwatched = ['.cache', '.data', 'backend', 'dist', 'test-results'];
config.resolver.blockList = [
  ...[config.resolver.blockList ?? []].flat(),
  ...unwatched.map((folder) => new RegExp(`^${escape(path.join(__dirname, folder) + path.sep)}`)),
];

// Settings are compiled into the code, and Metro's cache would not notice that one has changed.
config.cacheVersion = JSON.stringify(Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')));

// In the browser, a module is evaluated when it is first used. A start needs about half of what its scripts hold.
config.transformer.getTransformOptions = async (_entries, { dev, platform }) => ({
  transform: { experimentalImportSupport: true, inlineRequires: !dev && platform === 'web' },
});

// A build asks which files went into the app, for the notices of the libraries among them.
const { QUORVAN_BUNDLED_FILES: list } = process.env;
if (list) {
  const bundled = new Set();
  config.serializer.processModuleFilter = (module) => Boolean(bundled.add(module.path));
  process.once('exit', () => writeFileSync(list, JSON.stringify([...bundled])));
}

const channelPort = Number(process.env.EXPO_PUBLIC_STORYBOOK_PORT);
const storybook = {
  enabled: process.env.EXPO_PUBLIC_STORYBOOK === '1' || process.env.NODE_ENV !== 'production',
  websockets: channelPort ? { host: '127.0.0.1', port: channelPort } : undefined,
};
process.env.STORYBOOK_DISABLE_TELEMETRY = '1';

// Uniwind must be the outermost wrapper.
module.exports = withUniwindConfig(withStorybook(config, storybook), {
  cssEntryFile: './src/global.css',
  dtsFile: './src/generated/uniwind.d.ts',
});
