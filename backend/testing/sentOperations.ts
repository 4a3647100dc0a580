import { globSync, readFileSync } from 'node:fs';
import { getOperationAST, type DocumentNode } from 'graphql';

export type SentOperation = ReturnType<typeof listSentOperations>[number];

/** What the app writes itself, and what it takes by name from the shared documents. */
export function listSentOperations() {
  const files = globSync('src/**/*.{ts,tsx}').filter((file) => !/\.(test|stories|fixtures)\./.test(file));
  const words = new Set(files.flatMap((file) => readFileSync(file, 'utf8').match(/\w+/g) ?? []));
  const generated = Object.entries(
    jest.requireActual<Record<string, DocumentNode>>('../../common/generated/graphql.ts'),
  );
  return generated.flatMap(([key, document]) => {
    const operation = 'definitions' in document ? getOperationAST(document) : undefined;
    if (!operation?.name || !(words.has(key) || words.has(operation.name.value))) return [];
    const fields = operation.selectionSet.selections.map((field) => ('name' in field ? field.name.value : ''));
    return [{ kind: `${operation.operation}`, name: operation.name.value, fields, operation, document }];
  });
}
