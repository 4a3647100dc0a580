import type { TypedDocumentNode } from '@apollo/client';
import { isPlainObject, upperFirst } from 'es-toolkit';
import { getOperationAST, Kind, type FieldNode, type FragmentDefinitionNode, type SelectionNode } from 'graphql';

import { outline } from '../generated/sampleSchema';
import { getRecordOutline, getSampledType } from './buildSample';
import { sampleId, sampleLeaf } from './sampleLeaf';
import type { DeepPartial } from './types';

type Fields = Record<string, unknown>;

export type AnswerOptions = {
  /** Values for every record of a type, wherever it stands: `{ Transaction: { pending: false } }`. */
  types?: Record<string, Fields>;
};

type Context = AnswerOptions & { fragments: FragmentDefinitionNode[] };

function appliesTo(typeName: string, condition = typeName): boolean {
  return condition === typeName || (outline.members[condition]?.includes(typeName) ?? false);
}

function collectFields(typeName: string, selections: readonly SelectionNode[], context: Context): FieldNode[] {
  return selections.flatMap((selection) => {
    if (selection.kind === Kind.FIELD) return selection;
    const fragment =
      selection.kind === Kind.INLINE_FRAGMENT
        ? selection
        : context.fragments.find(({ name }) => name.value === selection.name.value);
    if (!fragment || !appliesTo(typeName, fragment.typeCondition?.name.value)) return [];
    return collectFields(typeName, fragment.selectionSet.selections, context);
  });
}

const getResponseKey = (field: FieldNode) => (field.alias ?? field.name).value;

function answerRecord(
  declaredType: string,
  selections: readonly SelectionNode[],
  given: Fields,
  path: string,
  context: Context,
): Fields {
  const typeName =
    typeof given.__typename === 'string' ? given.__typename : (getSampledType(declaredType) ?? declaredType);
  const overrides = { ...context.types?.[typeName], ...given };
  const fields = collectFields(typeName, selections, context);
  const answer: Fields = { __typename: typeName };

  for (const field of fields) {
    const key = getResponseKey(field);
    if (key in answer) continue;

    const name = field.name.value;
    const shape = getRecordOutline(typeName).fields[name];
    if (!shape) throw new Error(`The sample schema has no field ${typeName}.${name}. Run "npm run codegen".`);
    // A field that several fragments select is answered once, with all that they ask of it.
    const inner = fields.flatMap((other) => (getResponseKey(other) === key && other.selectionSet?.selections) || []);

    const answerValue = (value: unknown, listDepth: number, place: string): unknown => {
      if (value === null) return null;
      if (listDepth > 0) {
        const items: unknown[] = Array.isArray(value) ? value : [value];
        return items.map((item, index) => answerValue(item, listDepth - 1, `${place}.${index}`));
      }
      if (inner.length > 0) return answerRecord(shape.type, inner, isPlainObject(value) ? value : {}, place, context);
      // Records at different places get different ids, or the cache would merge them into one.
      return value ?? (name === 'id' ? sampleId(place) : sampleLeaf(typeName, name, shape.type));
    };

    const override = overrides[key in overrides ? key : name];
    const isSuccess = name === 'errors' && override === undefined;
    answer[key] = isSuccess ? null : answerValue(override, shape.listDepth, `${path}.${key}`);
  }
  return answer;
}

/**
 * The data of an operation or a fragment: what `overrides` gives, at any depth, and sample values for the rest.
 * A list has one element unless it is given, and a payload has no `errors`.
 *
 * `answerDocument(GetTagsDocument, { householdTransactionTags: [{ name: 'Trip' }, { name: 'Tax' }] })`
 */
export function answerDocument<Data, Variables>(
  document: TypedDocumentNode<Data, Variables>,
  overrides?: NoInfer<DeepPartial<Data>>,
  options: AnswerOptions = {},
): Data {
  const fragments = document.definitions.filter((definition) => definition.kind === Kind.FRAGMENT_DEFINITION);
  const root = getOperationAST(document) ?? fragments[0];
  if (!root) throw new Error('The document holds neither an operation nor a fragment. Run "npm run codegen".');

  const isFragment = root.kind === Kind.FRAGMENT_DEFINITION;
  const rootType = isFragment ? root.typeCondition.name.value : upperFirst(root.operation);
  const given = isPlainObject(overrides) ? overrides : {};
  const answer = answerRecord(rootType, root.selectionSet.selections, given, rootType, { ...options, fragments });
  if (!isFragment) delete answer.__typename;
  return answer as Data;
}

/** A record for a mocked provider that answers every request of `document`, or those with the given `variables`. */
export function mockAnswer<Data, Variables>(
  document: TypedDocumentNode<Data, Variables>,
  overrides?: NoInfer<DeepPartial<Data>>,
  { variables, ...options }: AnswerOptions & { variables?: NoInfer<Variables> } = {},
) {
  return {
    request: { query: document, variables: variables ?? (() => true) },
    result: { data: answerDocument(document, overrides, options) },
    maxUsageCount: Infinity,
    delay: 0,
  };
}
