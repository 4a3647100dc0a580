const { readFileSync } = require('node:fs');

const DEVELOPMENT_ONLY = '\\.(test|stories|fixtures)\\.tsx?$|^src/catalogue/|^common/mocks/';

/** Lowest first. A layer may import its own folders and those below; types may be named from anywhere. */
const LAYERS = [
  'common',
  'src/platform',
  'src/(lib|state|theme)',
  'src/(components|navigation)',
  'src/screens',
  'src/app',
];

/** The names in a list of features, which has one to a line. */
const readFeatures = (file) =>
  Array.from(readFileSync(file, 'utf8').matchAll(/^ {2}'?([\w/]+)'?,$/gm), ([, feature]) => feature);

/** The app's features, lowest first. One imports only those before it, and opens the screens of any by their routes. */
const FEATURES = readFeatures('src/app/features.ts');

const ROUTES = '/routes\\.ts$';

/** The folder of a feature, without the `shared` one in it where that has its own place. */
const folderOf = (feature) => (FEATURES.includes(`${feature}/shared`) ? `${feature}/(?!shared/)` : `${feature}/`);

const featuresInOrder = FEATURES.slice(0, -1).map((feature, index) => ({
  name: 'features-stand-in-one-order',
  comment:
    'Import only features that stand higher in the list in src/app/features.ts. Open the screens of others by route.',
  from: { path: `^src/screens/${folderOf(feature)}` },
  to: {
    path: `^src/screens/(${FEATURES.slice(index + 1)
      .map(folderOf)
      .join('|')})`,
    pathNot: ROUTES,
  },
}));

const oneWay = LAYERS.slice(0, -1).map((layer, index) => ({
  name: 'layers-point-one-way',
  comment: 'Import only from the layers below (docs/architecture.md). Pass the rest in, or move it down.',
  from: { path: `^${layer}/`, pathNot: DEVELOPMENT_ONLY },
  to: { path: `^(${LAYERS.slice(index + 1).join('|')})/`, dependencyTypesNot: ['type-only'] },
}));

/** The server's features in their own order. One acts on a later one through its hooks. */
const serverFolders = ['frame', ...readFeatures('backend/features.ts')];

const earlierFeaturesOnly = serverFolders.slice(0, -1).map((folder, index) => ({
  name: 'features-import-earlier-ones',
  comment:
    'Import only features that stand higher in the list in backend/features.ts. Act on later ones through hooks.',
  from: { path: `^backend/${folder}/`, pathNot: DEVELOPMENT_ONLY },
  to: {
    path: `^backend/(${serverFolders.slice(index + 1).join('|')})/`,
    dependencyTypesNot: ['type-only'],
  },
}));

const rules = [
  ...oneWay,
  ...earlierFeaturesOnly,
  ...featuresInOrder,
  {
    name: 'every-feature-has-its-place',
    comment: 'Give the feature a `feature.ts`, and list it in src/app/features.ts.',
    from: {},
    to: { path: '^src/screens/', pathNot: `^src/screens/(${FEATURES.join('|')})/` },
  },
  {
    name: 'other-folders-of-a-feature-are-private',
    comment:
      'What a feature offers to others lies at its top, in `shared` or in `components`. Use that, or move the file there.',
    from: { path: '^src/([^/]+/[^/]+)/' },
    to: { path: '^src/screens/[^/]+/.+/', pathNot: ['^src/$1/', '^src/screens/[^/]+/(shared|components)/', ROUTES] },
  },
  {
    name: 'no-circles',
    comment: 'Move what both files need into a third.',
    from: {},
    to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only', 'dynamic-import'] } },
  },
  { name: 'no-unresolved', from: {}, to: { couldNotResolve: true, dependencyTypesNot: ['type-only'] } },
  { name: 'app-knows-no-server', from: { path: '^(src|common)/' }, to: { path: '^backend/' } },
  { name: 'server-knows-no-app', from: { path: '^backend/' }, to: { path: '^src/' } },
  {
    name: 'server-and-app-share-rules',
    comment: 'Move what both sides need to common/rules. The server runs those files as they are.',
    from: { path: '^(backend|common/rules)/' },
    to: { path: '^common/(?!rules/)' },
  },
  {
    name: 'only-the-layer-knows-the-navigation-library',
    from: { pathNot: '^src/navigation/layer/' },
    to: { path: 'node_modules/@react-navigation/' },
  },
  {
    name: 'samples-stay-out-of-the-app',
    from: { path: '^(src|common)/', pathNot: DEVELOPMENT_ONLY },
    to: { path: `${DEVELOPMENT_ONLY}|^test/`, dependencyTypesNot: ['type-only', 'dynamic-import'] },
  },
  {
    name: 'routes-belong-to-a-feature',
    comment: 'Name them in a `feature.ts`. Otherwise nothing registers them, and their screens stay blank.',
    module: { path: `^src/(screens|components)/(.+/)?routes\\.ts$`, numberOfDependentsLessThan: 1 },
    from: { path: '/feature\\.ts$' },
  },
];

module.exports = {
  forbidden: rules.map((rule) => ({ severity: 'error', ...rule })),
  options: {
    doNotFollow: { path: 'node_modules|/generated/' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: true,
    enhancedResolveOptions: { exportsFields: ['exports'], conditionNames: ['import', 'require', 'default'] },
  },
};
