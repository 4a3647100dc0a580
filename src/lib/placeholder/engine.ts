import type { DocumentNode, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { addTypenameToDocument } from '@apollo/client/utilities';
// By their own paths, so that these parts of the library stay out of the first bundle.
import { defaultFieldResolver, execute, executeSync, type ExecutionResult } from 'graphql/execution/execute';
import {
  getNullableType,
  type GraphQLFieldResolver,
  type GraphQLOutputType,
  isEnumType,
  isListType,
  isNonNullType,
  isObjectType,
  isScalarType,
} from 'graphql/type/definition';
import type { GraphQLSchema } from 'graphql/type/schema';
import { buildSchema } from 'graphql/utilities/buildASTSchema';

import { SCHEMA_TEXT } from '@common/generated/schemaText';

import { MOCKS } from './mocks';

const schema = buildSchema(SCHEMA_TEXT, { assumeValid: true });

/** The value of a field that no sample names: its type's entry in `MOCKS`, or else as little as the schema allows. */
function getDefaultValue(fieldType: GraphQLOutputType): unknown {
  const type = getNullableType(fieldType);
  if (isListType(type)) return [];
  if (type.name in MOCKS) return isScalarType(type) ? MOCKS[type.name]?.() : {};
  if (!isNonNullType(fieldType)) return null;
  return isEnumType(type) ? type.getValues()[0]?.value : {};
}

/** Lays a sample record over its type's entry in `MOCKS`. */
function withTypeDefaults(value: unknown, fieldType: GraphQLOutputType): unknown {
  const type = getNullableType(fieldType);
  if (isListType(type) && Array.isArray(value)) {
    return value.map((item) => withTypeDefaults(item, type.ofType));
  }
  return isObjectType(type) && value ? Object.assign({}, MOCKS[type.name]?.(), value) : value;
}

const resolveField: GraphQLFieldResolver<unknown, unknown> = (parent, args, context, info) => {
  const value = defaultFieldResolver(parent, args, context, info);
  const type = info.returnType;
  return withTypeDefaults(value === undefined ? getDefaultValue(type) : value, type);
};

const toArguments = (from: GraphQLSchema, query: DocumentNode, variables?: OperationVariables) => ({
  schema: from,
  document: addTypenameToDocument(query),
  rootValue: MOCKS.Query?.(),
  variableValues: variables,
  fieldResolver: resolveField,
});

/** The executor's records have no prototype, unlike those of a real answer. */
const toAnswer = <TData>({ data, errors }: ExecutionResult) => ({
  data: data ? (JSON.parse(JSON.stringify(data)) as TData) : undefined,
  errors,
});

/** Answers a query from the samples. It never throws: what can't be answered has no `data`. */
export function executeMockQuerySync<TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  variables?: TVariables,
): { data?: TData; errors?: readonly Error[] } {
  try {
    return toAnswer<TData>(executeSync(toArguments(schema, query, variables)));
  } catch {
    return {};
  }
}

/** Answers a query to another schema, whose resolvers may take their time. The samples fill in what they leave open. */
export async function executeMockQueryFromSchema<TData, TVariables extends OperationVariables>(
  from: GraphQLSchema,
  query: TypedDocumentNode<TData, TVariables>,
  variables?: TVariables,
) {
  return toAnswer<TData>(await execute(toArguments(from, query, variables)));
}

/** `executeMockQuerySync` for callers that can wait, and that hear of a failure. */
export const executeMockQuery = <TData, TVariables extends OperationVariables>(
  query: TypedDocumentNode<TData, TVariables>,
  variables?: TVariables,
) => executeMockQueryFromSchema(schema, query, variables);
