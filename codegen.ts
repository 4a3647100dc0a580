import type { CodegenConfig } from '@graphql-codegen/cli';

const scalars = {
  Date: 'string',
  DateTime: 'string',
  DebtPaydownChart: '{ date: string; principal: number; total: number }[]',
  Decimal: 'string',
  JSON: 'unknown',
  JSONString: 'string',
  UUID: 'string',
};

const documents = [
  'common/graphql/*/{fragments,operations}.graphql',
  'src/**/*.{ts,tsx}',
  '!src/generated/**',
  '!**/*.test.*',
];

const config: CodegenConfig = {
  schema: 'common/graphql/*/schema.graphql',
  generates: {
    'common/generated/': {
      documents,
      preset: 'client',
      presetConfig: { gqlTagName: 'gql', fragmentMasking: false },
      config: {
        enumsAsConst: true,
        useTypeImports: true,
        namingConvention: { enumValues: 'change-case-all#constantCase' },
        scalars,
      },
    },
    'common/generated/possibleTypes.ts': { plugins: ['fragment-matcher'], config: { apolloClientVersion: 3 } },
    'backend/generated/resolvers.ts': {
      plugins: ['typescript', 'typescript-resolvers'],
      config: { enumsAsTypes: true, useTypeImports: true, scalars },
    },
  },
};
export default config;
