import { setImmediate as untilNextTurn } from 'node:timers/promises';
import { GraphQLError, type GraphQLFieldResolver, type GraphQLResolveInfo } from 'graphql';
import type { Db } from './tables.ts';
import { createLane, inTurn, type Lane } from './turns.ts';

/** Somewhat more than one for each character of an answer. A year by day and merchant costs about nine million. */
export const MAX_COST = 20_000_000;
const FIELD_COST = 10;
const ROW_COST = 30;
/** Each is told with its place, which takes longer than an answer. */
const ERROR_COST = 10_000;
const ANSWERS_PER_TURN = 500;
/** The largest of the app's queries takes 65 statements. */
const STATEMENT_COST = 10_000;
/** A write goes through its rows some hundred at a time. To delete 100,000 transactions takes some 3,000 statements. */
const WRITE_STATEMENT_COST = 2_500;
const WRITTEN_ROW_COST = 20;

/** What an operation's answer, and the statements behind it, have cost so far. */
export interface RequestCost {
  total: number;
  isWriting?: boolean;
  /** Set once the request has cost too much. */
  refusal?: GraphQLError;
  /** How many records have been answered since the event loop last turned for this request. */
  answersInTurn?: number;
  /** When the next ones may be. */
  turn?: Promise<void>;
  /** For what the operation asks for first. */
  lane?: Lane;
}

/** What has been read is answered some hundred records a turn, as nothing else lets the event loop turn meanwhile. */
function waitForTurn(cost: RequestCost, records: number) {
  cost.answersInTurn = (cost.answersInTurn ?? 0) + records;
  if (cost.answersInTurn > ANSWERS_PER_TURN) {
    cost.answersInTurn = records;
    cost.turn = (cost.turn ?? Promise.resolve()).then(() => untilNextTurn());
  }
  return cost.turn;
}

const countLists = (path?: GraphQLResolveInfo['path']): number =>
  path ? Number(typeof path.key === 'number') + countLists(path.prev) : 0;

export function add(cost: RequestCost, amount: number) {
  cost.total += amount;
  if (cost.total <= MAX_COST) return;
  // Thousands of fields may still fail with it. It has a path, so that none of them makes an error of its own.
  cost.refusal ??= new GraphQLError('This request asks for too much at once.', { path: [] });
  throw cost.refusal;
}

/** Counts each statement as it is asked for, before it waits for its turn, and the rows that it has written. */
export const withPrice = (db: Db, cost: RequestCost) =>
  db.withPlugin({
    transformQuery({ node }) {
      add(cost, cost.isWriting ? WRITE_STATEMENT_COST : STATEMENT_COST);
      return node;
    },
    transformResult({ result }) {
      add(cost, Number(result.numAffectedRows ?? 0) * WRITTEN_ROW_COST);
      return Promise.resolve(result);
    },
  });

/** How long a list is shows only once it has been read, so it is charged then, before any of its rows is answered. */
function charge(cost: RequestCost, value: unknown, path: GraphQLResolveInfo['path']) {
  if (typeof value === 'string') add(cost, value.length);
  else if (Array.isArray(value)) add(cost, value.length * ROW_COST * 3 ** countLists(path));
  return value;
}

function fail(cost: RequestCost, error: unknown): never {
  if (!cost.refusal) add(cost, ERROR_COST);
  // A refused request has lost its transaction, so that whatever was under way fails too, for each of its rows.
  throw cost.refusal ?? error;
}

/**
 * Counts what a field adds to the answer. Inside another list a row costs three times as much, since a few words go a long
 * way there.
 */
export function metered<Parent, Context extends { cost?: RequestCost }>(
  resolve: GraphQLFieldResolver<Parent, Context>,
): GraphQLFieldResolver<Parent, Context> {
  return (parent, args, context, info) => {
    const { cost } = context;
    const { path } = info;
    if (!cost) return resolve(parent, args, context, info);

    try {
      add(cost, FIELD_COST + String(path.key).length);
      // What a query asks for first may take long to work out, and it can ask for it under many names.
      const value: unknown = path.prev
        ? resolve(parent, args, context, info)
        : inTurn((cost.lane ??= createLane()), () => resolve(parent, args, context, info));
      if (!(value instanceof Promise)) return charge(cost, value, path);
      return value.then(
        (answer: unknown) => {
          const turn = waitForTurn(cost, Array.isArray(answer) ? answer.length : 1);
          return turn ? turn.then(() => charge(cost, answer, path)) : charge(cost, answer, path);
        },
        (error: unknown) => fail(cost, error),
      );
    } catch (error) {
      // Thrown at once, it would end the list, and nobody would hear of what then fails in the rows before.
      return Promise.reject(error as Error).catch((reason: unknown) => fail(cost, reason));
    }
  };
}
