import {
  getNamedType,
  getNullableType,
  isAbstractType,
  isEnumType,
  isInputObjectType,
  isLeafType,
  isNonNullType,
  isObjectType,
  type GraphQLField,
  type GraphQLInputType,
  type GraphQLObjectType,
} from 'graphql';
import { buildSchema } from '../frame/schema.ts';

type Field = GraphQLField<unknown, unknown>;

export interface Way {
  /** The parts of a query before and after what it asks of the type. */
  open: string;
  close: string;
  /** The last field on the way, as "Type.field". */
  through?: string;
}

const schema = buildSchema('common/graphql', []);

const LEAVES: Record<string, string> = { Boolean: 'true', Date: '"2026-01-01"', Float: '1', Int: '20', String: '"a"' };

/**
 * Writes queries for anything in the schema, with as many rows as are asked for. `samples` has GraphQL text for arguments by
 * their names, and for others by their types.
 */
export function createQueryWriter(rows: number, samples: Record<string, string> = {}) {
  /** Nothing where only a known id would do. */
  function sampleOf(name: string, declared: GraphQLInputType): string | undefined {
    const type = getNullableType(declared);
    if (samples[name]) return samples[name];
    if (isEnumType(type)) return type.getValues()[0]?.name;
    if (!isInputObjectType(type)) return LEAVES[String(type)];
    const fields = Object.values(type.getFields()).filter((field) => isNonNullType(field.type) || samples[field.name]);
    const values = fields.map((field) => [field.name, sampleOf(field.name, field.type)]);
    return values.some(([, value]) => !value) ? undefined : `{${values.map((pair) => pair.join(': ')).join(', ')}}`;
  }

  /** The field as a query asks for it, without what is selected of it; nothing where it needs an id. */
  function toText({ name, args }: Field) {
    const given = args.flatMap((arg) => {
      if (arg.name === 'limit' || arg.name === 'first') return [`${arg.name}: ${rows}`];
      return isNonNullType(arg.type) || samples[arg.name] ? [`${arg.name}: ${sampleOf(arg.name, arg.type) ?? ''}`] : [];
    });
    if (given.some((text) => text.endsWith(': '))) return undefined;
    return given.length > 0 ? `${name}(${given.join(', ')})` : name;
  }

  /** All types that a query can reach, each with a way to it. The list of transactions is the longest. */
  function findWays() {
    const start = schema.getQueryType()!;
    const ways = new Map<GraphQLObjectType, Way>([[start, { open: '{', close: '}' }]]);
    for (const [type, { open, close }] of ways) {
      const fields = Object.values(type.getFields()).toSorted(
        (one, other) => Number(other.name === 'allTransactions') - Number(one.name === 'allTransactions'),
      );
      for (const field of fields) {
        const target = getNamedType(field.type);
        const text = toText(field);
        if (isLeafType(target) || !text) continue;
        const targets = isAbstractType(target) ? schema.getPossibleTypes(target) : [target].filter(isObjectType);
        for (const next of targets) {
          if (ways.has(next)) continue;
          ways.set(next, {
            open: `${open} ${text} { ... on ${next.name} {`,
            close: `} } ${close}`,
            through: `${type.name}.${field.name}`,
          });
        }
      }
    }
    return [...ways];
  }

  return { toText, findWays };
}

export type QueryWriter = ReturnType<typeof createQueryWriter>;
