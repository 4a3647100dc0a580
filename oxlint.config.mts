/*
 * Switches the correctness category off, so that a rule applies only where it is named here. Rule
 * names are kept in plain lists, and `set` turns a list into a map from prefixed name to level,
 * which is spread into the base rules or given to an override. The overrides add the rules for
 * React hooks and the ban on bare mutations in src, and lift the rules about unsafe `any` in
 * tests.
 */
import { defineConfig, type DummyRuleMap } from 'oxlint';

/**
 * Shown for both ways to a mutation, the `useMutation` hook and a `mutate` property, so that they
 * give the same advice.
 */
const REFUSALS_READ_AS_SUCCESS = 'This resolves when the server refuses. Use `useWrite`, which rejects.';

/**
 * Core rules, which take no prefix. Those in TYPES get `typescript/` where they are spread in.
 */
const SYNTAX = ['no-unused-expressions', 'no-var', 'prefer-const', 'prefer-rest-params', 'prefer-spread'];

/**
 * Several of these, such as `no-floating-promises` and the `no-unsafe-*` family, need type
 * information, and so depend on `typeAware` below.
 */
const TYPES = [
  'await-thenable',
  'ban-ts-comment',
  'no-array-constructor',
  'no-array-delete',
  'no-base-to-string',
  'no-duplicate-enum-values',
  'no-duplicate-type-constituents',
  'no-empty-object-type',
  'no-explicit-any',
  'no-extra-non-null-assertion',
  'no-floating-promises',
  'no-for-in-array',
  'no-implied-eval',
  'no-misused-new',
  'no-namespace',
  'no-non-null-asserted-optional-chain',
  'no-redundant-type-constituents',
  'no-this-alias',
  'no-unnecessary-type-assertion',
  'no-unnecessary-type-constraint',
  'no-unsafe-argument',
  'no-unsafe-assignment',
  'no-unsafe-call',
  'no-unsafe-declaration-merging',
  'no-unsafe-enum-comparison',
  'no-unsafe-function-type',
  'no-unsafe-member-access',
  'no-unsafe-return',
  'no-unsafe-unary-minus',
  'no-wrapper-object-types',
  'only-throw-error',
  'prefer-as-const',
  'prefer-namespace-keyword',
  'prefer-promise-reject-errors',
  'require-await',
  'restrict-plus-operands',
  'restrict-template-expressions',
  'triple-slash-reference',
];

/** Jest's matchers and recorded calls are typed as `any`. */
const UNSAFE_IN_TESTS = ['no-unsafe-assignment', 'no-unsafe-member-access', 'no-unsafe-argument', 'no-unsafe-return'];

/**
 * With 'error', ['await-thenable'] and 'typescript/' it gives { 'typescript/await-thenable':
 * 'error' }. The prefix brings its own slash, so the empty default leaves core names as they are.
 */
const set = (level: 'error' | 'off', names: string[], plugin = ''): DummyRuleMap =>
  Object.fromEntries(names.map((name) => [plugin + name, level]));

export default defineConfig({
  plugins: ['typescript', 'react'],
  categories: { correctness: 'off' },
  options: { typeAware: true, reportUnusedDisableDirectives: 'error' },
  ignorePatterns: ['/*.*', '**/generated', '**/*.{js,cjs,mjs}'],
  rules: {
    ...set('error', SYNTAX),
    ...set('error', TYPES, 'typescript/'),
    'no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    'typescript/no-misused-promises': ['error', { checksVoidReturn: { attributes: false } }],
    // Metro finds pictures and fonts only through `require`.
    'typescript/no-require-imports': ['error', { allow: ['\\.(png|jpe?g|webp|ttf|woff2)$'] }],
  },
  overrides: [
    { files: ['src/**/*.{ts,tsx}'], rules: set('error', ['rules-of-hooks', 'exhaustive-deps'], 'react/') },
    {
      files: ['src/**/*.{ts,tsx}'],
      excludeFiles: ['src/lib/graphQl/**', '**/*.test.{ts,tsx}'],
      rules: {
        'no-restricted-imports': [
          'error',
          { name: '@apollo/client/react', importNames: ['useMutation'], message: REFUSALS_READ_AS_SUCCESS },
        ],
        'no-restricted-properties': ['error', { property: 'mutate', message: REFUSALS_READ_AS_SUCCESS }],
      },
    },
    { files: ['**/*.test.{ts,tsx}'], rules: set('off', UNSAFE_IN_TESTS, 'typescript/') },
  ],
});
