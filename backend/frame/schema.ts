import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { makeExecutableSchema } from '@graphql-tools/schema';
import { GraphQLError, isObjectType, type GraphQLFieldResolver, type GraphQLSchema } from 'graphql';
import type { Feature } from './feature.ts';
import { asMutation, type OperationContext } from './mutations.ts';
import { metered } from './requestCost.ts';
import { scalars } from './scalars.ts';
import { toResolvers, type SlowFields } from './slowFields.ts';

function mergeResolvers(features: Feature[]) {
  const merged: Record<string, Record<string, unknown>> = {};
  for (const feature of features) {
    const slow = Object.entries<SlowFields['Query']>({ ...feature.slowFields }).map(
      ([type, fields = {}]) => [type, toResolvers(fields)] as const,
    );
    for (const [typeName, fields] of [...Object.entries(feature.resolvers ?? {}), ...slow]) {
      const known = (merged[typeName] ??= {});
      const taken = Object.keys(fields).find((field) => field in known);
      if (taken) throw new Error(`${typeName}.${taken} is resolved by ${feature.name} and by an earlier feature`);
      Object.assign(known, fields);
    }
  }
  return merged;
}

/** Reads a field from its parent. One that the parent lacks is an error: null would pass for an answer. */
const readField: GraphQLFieldResolver<Record<string, unknown> | undefined, unknown> = (
  parent,
  _args,
  _context,
  info,
) => {
  const value = parent?.[info.fieldName];
  if (value !== undefined) return value;
  if (info.fieldName === 'errors') return null;
  throw new GraphQLError(`This server can't answer ${info.parentType.name}.${info.fieldName}.`, {
    extensions: { code: 'NOT_IMPLEMENTED' },
  });
};

/** The API from the schema files that the app is generated from, with every feature's resolvers. */
export function buildSchema(schemaDir: string, features: Feature[]): GraphQLSchema {
  const schema = makeExecutableSchema<OperationContext>({
    typeDefs: globSync('*/schema.graphql', { cwd: schemaDir }).map((file) =>
      readFileSync(join(schemaDir, file), 'utf8'),
    ),
    resolvers: [scalars, mergeResolvers(features)],
  });

  for (const type of Object.values(schema.getTypeMap())) {
    if (!isObjectType(type) || type.name.startsWith('__')) continue;
    for (const field of Object.values(type.getFields())) {
      field.extensions = { isPlain: !field.resolve };
      field.resolve ??= readField;
      if (type === schema.getMutationType()) field.resolve = asMutation(field.resolve);
      field.resolve = metered(field.resolve);
      if (type === schema.getSubscriptionType()) field.subscribe ??= readField;
    }
  }
  return schema;
}
