// Packages that ship ES modules or source code only.
const compiled = [
  'react-native',
  '@react-native',
  'expo',
  '@expo',
  '@invertase',
  '@react-navigation',
  'standard-navigation',
  'uniwind',
  '@shopify/flash-list',
  'react-redux',
  '@reduxjs',
  'immer',
  '@wuba',
  'echarts',
  'zrender',
  'd3-',
  'internmap',
  'marked',
  'kysely',
  'jose',
  '@faker-js',
  '@noble',
  'ai/',
  'zod/',
  '@ai-sdk',
  '@workflow',
  'eventsource-parser',
];

const shared = {
  // Without them, each project looks through node_modules first, which takes longer than most tests.
  roots: ['backend', 'common', 'scripts', 'src', 'test'].map((folder) => `<rootDir>/${folder}`),
  transformIgnorePatterns: [`/node_modules/(?!${compiled.join('|')})`],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1', '^@(common|test)/(.*)$': '<rootDir>/$1/$2' },
};

const app = (platform, testMatch) => ({
  ...shared,
  displayName: platform,
  preset: `jest-expo/${platform}`,
  testMatch,
  resolver: './test/resolver.js',
  // The preset compiles only .js and .ts files.
  transform: { '\\.mjs$': 'babel-jest' },
  globalSetup: './test/compileStyles.js',
  setupFiles: ['react-native-gesture-handler/jestSetup.js', '@shopify/flash-list/jestSetup.js'],
  setupFilesAfterEnv: ['./test/setup.js'],
});

const plain = (folder) => ({
  ...shared,
  displayName: folder,
  preset: 'jest-expo/node',
  testMatch: [`<rootDir>/${folder}/**/*.test.ts`],
});

// Wherever the tests run, a moment is on the same day.
process.env.TZ = 'UTC';

module.exports = {
  projects: [
    app('ios', ['<rootDir>/src/**/*.test.{ts,tsx}']),
    // What differs between the phones runs on both.
    app('android', [
      '<rootDir>/src/{navigation,platform}/**/*.test.{ts,tsx}',
      '<rootDir>/src/app/phone.test.tsx',
      '<rootDir>/src/components/forms/TextInputBordered.test.tsx',
    ]),
    plain('common'),
    plain('backend'),
    plain('scripts'),
  ],
  // It ends what hangs. With an empty cache, libraries are compiled in the middle of the first test that draws them, and a
  // machine may do much else beside it, so no test has a tighter limit of its own.
  testTimeout: 300_000,
  workerIdleMemoryLimit: '1200MB',
  // A worker with such a heap, on a busy machine, needs more than the usual half second to end. Jest would call it a leak.
  workerGracefulExitTimeout: 10_000,
};
