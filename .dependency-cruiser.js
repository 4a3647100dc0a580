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

/** The app's features, lowest first. One imports only those before it, and opens the screens of any by their routes. */
const FEATURES = [
  'appReview',
  'notifications',
  'savingsGoals',
  'household',
  'businessEntities',
  'institutions',
  'tags',
  'categories',
  'merchants',
  'accounts',
  'transactions',
  'investments',
  'accountDetail',
  'auth',
  'onboarding',
  'dashboard',
  'shell',
  'debug',
];

const ROUTES = '/routes\\.ts$';

const featuresInOrder = FEATURES.slice(0, -1).map((feature, index) => ({
  name: 'features-stand-in-one-order',
  from: { path: `^src/screens/${feature}/` },
  to: { path: `^src/screens/(${FEATURES.slice(index + 1).join('|')})/`, pathNot: ROUTES },
}));

const oneWay = LAYERS.slice(0, -1).map((layer, index) => ({
  name: 'layers-point-one-way',
  from: { path: `^${layer}/`, pathNot: DEVELOPMENT_ONLY },
  to: { path: `^(${LAYERS.slice(index + 1).join('|')})/`, dependencyTypesNot: ['type-only'] },
}));

const rules = [
  ...oneWay,
  ...featuresInOrder,
  {
    name: 'every-feature-has-its-place',
    from: {},
    to: { path: '^src/screens/', pathNot: `^src/screens/(${FEATURES.join('|')})/` },
  },
  {
    // What a feature offers to others lies at its top or in its `components`.
    name: 'other-folders-of-a-feature-are-private',
    from: { path: '^src/([^/]+/[^/]+)/' },
    to: { path: '^src/screens/[^/]+/.+/', pathNot: ['^src/$1/', '^src/screens/[^/]+/components/', ROUTES] },
  },
  {
    name: 'no-circles',
    from: {},
    to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only', 'dynamic-import'] } },
  },
  { name: 'no-unresolved', from: {}, to: { couldNotResolve: true, dependencyTypesNot: ['type-only'] } },
  { name: 'app-knows-no-server', from: { path: '^(src|common)/' }, to: { path: '^backend/' } },
  { name: 'server-knows-no-app', from: { path: '^backend/' }, to: { path: '^src/' } },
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
    // Such a file registers things as it loads; a release build leaves out whatever the list doesn't name.
    name: 'registrations-are-listed-in-features',
    module: {
      path: '^src/(screens|components)/(.+/)?(routes|rootDuties|listeners)\\.tsx?$',
      pathNot: '^src/screens/debug/',
      numberOfDependentsLessThan: 1,
    },
    from: { path: '^src/app/features\\.ts$' },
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
