import {
  getNamedType,
  getNullableType,
  isListType,
  isNonNullType,
  isObjectType,
  type GraphQLFieldResolver,
  type GraphQLOutputType,
  type GraphQLResolveInfo,
} from 'graphql';
import { collectSubfields } from 'graphql/execution/collectFields.js';
import type { Completions } from './alikeRows.ts';
import { runPart, type Context } from './context.ts';
import { asRefusal, type Refusal } from './refusal.ts';
import type { RequestCost } from './requestCost.ts';
import type { Finishes } from './slowFields.ts';

export type OperationContext = Context & {
  /** Set by the test controls: every mutation of the operation is refused with it. */
  forcedRefusal?: Refusal;
  /** What the operation's slow fields have left to do. */
  finishes?: Finishes;
  cost?: RequestCost;
  /** What is left to do for lists of alike rows once the operation is answered. */
  completions?: Completions;
};

type FieldResolver = GraphQLFieldResolver<unknown, OperationContext>;

function selectsErrors({ schema, fragments, variableValues, returnType, fieldNodes }: GraphQLResolveInfo) {
  const type = getNamedType(returnType);
  const fields = isObjectType(type) && collectSubfields(schema, fragments, variableValues, type, fieldNodes);
  return !!fields && [...fields.values()].some(([node]) => node?.name.value === 'errors');
}

/** What a field of a refused payload holds: `deleted` and `success` are false, records are absent. */
function emptyValue(type: GraphQLOutputType) {
  if (isListType(getNullableType(type))) return isNonNullType(type) ? [] : null;
  const { name } = getNamedType(type);
  if (name === 'Boolean') return false;
  return name === 'Int' && isNonNullType(type) ? 0 : null;
}

function toPayload({ message, options: { code, field } }: Refusal, info: GraphQLResolveInfo) {
  const type = getNamedType(info.returnType);
  const fields = isObjectType(type) ? type.getFields() : {};
  const errors = { message, code: code ?? null, fieldErrors: field ? [{ field, messages: [message] }] : null };
  return {
    ...Object.fromEntries(Object.values(fields).map(({ name, type }) => [name, emptyValue(type)])),
    errors: fields.errors && isListType(getNullableType(fields.errors.type)) ? [errors] : errors,
  };
}

/** Makes a refused mutation leave nothing behind, and tells of it in the payload where the document reads it there. */
export function asMutation(resolve: FieldResolver): FieldResolver {
  return async (parent, args, context, info) => {
    try {
      return await runPart(context, (part): unknown => {
        if (context.forcedRefusal) throw context.forcedRefusal;
        return resolve(parent, args, part, info);
      });
    } catch (error) {
      const refusal = asRefusal(error);
      if (!refusal || refusal.options.asGraphQlError || !selectsErrors(info)) throw error;
      return toPayload(refusal, info);
    }
  };
}
