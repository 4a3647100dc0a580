import {
  getNamedType,
  getNullableType,
  isLeafType,
  isObjectType,
  type GraphQLOutputType,
  type GraphQLResolveInfo,
} from 'graphql';
import { collectSubfields } from 'graphql/execution/collectFields.js';
import type { OperationContext } from './mutations.ts';
import { add } from './requestCost.ts';

type Answer = Record<string, unknown>;

/** Makes whole lists of those that were answered in part, each by the name that the operation gives it. */
export type Completions = Map<string, (answer: unknown) => unknown>;

/** Makes what copies the answer to one row for another, with the plain values of that: those that no resolver works out. */
function defineCopy(
  info: GraphQLResolveInfo,
  type: GraphQLOutputType,
  nodes: GraphQLResolveInfo['fieldNodes'],
): (answer: Answer, row: Answer) => Answer {
  if (!isObjectType(type)) throw new Error(`Rows of ${String(type)} can't be copied`);
  const { schema, fragments, variableValues } = info;
  const parts: { key: string; copy: (answer: Answer, row: Answer) => unknown }[] = [];
  for (const [key, fieldNodes] of collectSubfields(schema, fragments, variableValues, type, nodes)) {
    const field = type.getFields()[fieldNodes[0]?.name.value ?? ''];
    if (!field?.extensions.isPlain) continue;
    const { name } = field;
    const valueType = getNullableType(field.type);
    if (isLeafType(valueType)) {
      parts.push({ key, copy: (_, row) => (row[name] === null ? null : valueType.serialize(row[name])) });
    } else {
      const copyPart = defineCopy(info, valueType, fieldNodes);
      parts.push({ key, copy: (answer, row) => answer[key] && copyPart(answer[key] as Answer, row[name] as Answer) });
    }
  }
  return (answer, row) => {
    const copied = { ...answer };
    for (const { key, copy } of parts) copied[key] = copy(answer, row);
    return copied;
  };
}

/**
 * Answers a list of thousands of rows that name few records, such as the sums of each category by week. To answer a row field
 * by field takes long, so that is done only for the first about the same records. The others are copies of it, with values of
 * their own.
 */
export function answerAlike<Row extends object>(
  rows: Row[],
  { completions, cost }: Pick<OperationContext, 'completions' | 'cost'>,
  info: GraphQLResolveInfo,
  recordsOf: (row: Row) => string,
) {
  const positions = new Map<string, number>();
  const firsts: Row[] = [];
  const positionOf = rows.map((row) => {
    const records = recordsOf(row);
    const position = positions.get(records) ?? firsts.push(row) - 1;
    positions.set(records, position);
    return position;
  });
  if (!completions || firsts.length === rows.length) return rows;

  const copy = defineCopy(info, getNamedType(info.returnType), info.fieldNodes);
  completions.set(String(info.path.key), (answer) => {
    const texts = (answer as (Answer | null)[]).map((first) => JSON.stringify(first));
    // Plain objects are copied and written several times as fast as those that GraphQL makes.
    const answers = texts.map((text) => JSON.parse(text) as Answer | null);
    return rows.map((row, index) => {
      const position = positionOf[index]!;
      const first = answers[position];
      if (cost) add(cost, texts[position]!.length);
      return first ? copy(first, row as Answer) : null;
    });
  });
  return firsts;
}
