import { globSync, readFileSync } from 'node:fs';

import { buildSchema, type GraphQLSchema } from 'graphql';

/** The one schema that the domains' files make together. */
export function readSchema(): GraphQLSchema {
  const files = globSync('common/graphql/*/schema.graphql').sort();
  return buildSchema(files.map((file) => readFileSync(file, 'utf8')).join('\n'));
}
