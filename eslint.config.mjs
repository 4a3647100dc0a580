/*
 * Sets the lint rules as a list of blocks, each for the files it names; where several match a
 * file, later ones override earlier ones. Type-aware rules cover all code, React's hook rules
 * cover `src`, and test files are relieved of the checks on `any`. App code is also kept from
 * sending mutations directly, outside `src/lib/graphQl` and the tests.
 */
import hooks from 'eslint-plugin-react-hooks';
import { defineConfig } from 'eslint/config';
import ts from 'typescript-eslint';

/**
 * Shown by two rules, since a mutation can be sent through the `useMutation` hook or by calling
 * `mutate` on a client.
 */
const REFUSALS_READ_AS_SUCCESS = 'This resolves when the server refuses. Use `useWrite`, which rejects.';

/**
 * The first block has only `ignores`, which makes it hold for the whole configuration.
 */
export default defineConfig(
  { ignores: ['**/generated', 'dist', '.cache'] },
  {
    files: ['{src,common,backend,e2e,scripts,test}/**/*.{ts,tsx}'],
    extends: [ts.configs.recommendedTypeChecked],
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: { attributes: false } }],
      // Metro finds pictures and fonts only through `require`.
      '@typescript-eslint/no-require-imports': ['error', { allow: ['\\.(png|jpe?g|webp|ttf|woff2)$'] }],
      // Hooks hand out plain functions, which are meant to be taken apart.
      '@typescript-eslint/unbound-method': 'off',
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    plugins: { 'react-hooks': hooks },
    rules: { 'react-hooks/rules-of-hooks': 'error', 'react-hooks/exhaustive-deps': 'error' },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    ignores: ['src/lib/graphQl/**', '**/*.test.{ts,tsx}'],
    rules: {
      'no-restricted-imports': [
        'error',
        { name: '@apollo/client/react', importNames: ['useMutation'], message: REFUSALS_READ_AS_SUCCESS },
      ],
      'no-restricted-syntax': [
        'error',
        { selector: 'CallExpression[callee.property.name="mutate"]', message: REFUSALS_READ_AS_SUCCESS },
      ],
    },
  },
  {
    // Jest's matchers and recorded calls are typed as `any`.
    files: ['**/*.test.{ts,tsx}'],
    rules: Object.fromEntries(
      ['assignment', 'member-access', 'argument', 'return'].map((use) => [
        `@typescript-eslint/no-unsafe-${use}`,
        'off',
      ]),
    ),
  },
);
