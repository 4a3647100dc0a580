import DataLoader from 'dataloader';
import type { Context, Scope } from './context.ts';

/**
 * Turns the look-ups that a request makes for the rows of a list into one query. Nothing is remembered between
 * batches, so a mutation never reads what it has just overwritten.
 */
export function defineLoader<Value>(
  loadMany: (scope: Scope, keys: string[]) => Promise<ReadonlyMap<string, Value>>,
): (scope: Scope, key: string | null | undefined) => Promise<Value | null> {
  const loaders = new WeakMap<Scope['db'], DataLoader<string, Value | null>>();
  const createLoader = (scope: Scope) =>
    new DataLoader<string, Value | null>(
      async (keys) => {
        const values = await loadMany(scope, [...new Set(keys)]);
        return keys.map((key) => values.get(key) ?? null);
      },
      { cache: false, maxBatchSize: 5000 },
    );

  return (scope, key) => {
    if (key === null || key === undefined) return Promise.resolve(null);
    const loader = loaders.get(scope.db) ?? createLoader(scope);
    loaders.set(scope.db, loader);
    return loader.load(key);
  };
}

/** For what has to be worked out for each key by itself: rows and aliases that ask for the same one share its answer. */
export function defineSharedLoader<Value>(load: (scope: Scope, key: string) => Promise<Value>) {
  const loadAnswer = defineLoader(async (scope, keys) => {
    const answers = keys.map(async (key) => [key, { value: await load(scope, key) }] as const);
    return new Map(await Promise.all(answers));
  });
  return async (scope: Scope, key: string) => (await loadAnswer(scope, key))!.value;
}

/** A loader of rows by their `id`; an unknown or absent id gives null. */
export function defineRowLoader<Row extends { id: string }>(loadRows: (scope: Scope, ids: string[]) => Promise<Row[]>) {
  return defineLoader(async (scope, ids) => new Map((await loadRows(scope, ids)).map((row) => [row.id, row])));
}

/** A loader of the rows that belong to a key, in the order of the query; none gives an empty list. */
export function defineListLoader<Row>(
  loadRows: (scope: Scope, keys: string[]) => Promise<Row[]>,
  keyOf: (row: Row) => string | null,
) {
  const load = defineLoader(async (scope, keys) => Map.groupBy(await loadRows(scope, keys), (row) => keyOf(row) ?? ''));
  return async (scope: Scope, key: string) => (await load(scope, key)) ?? [];
}

/** A resolver of the record whose id the parent holds under this name. */
export const related =
  <Name extends string>(name: Name, load: (scope: Scope, id: string | null | undefined) => Promise<unknown>) =>
  (parent: Partial<Record<Name, string | null>>, _: unknown, context: Context) =>
    load(context, parent[name]);

/** A resolver for what takes long to work out: aliases with the same arguments share one answer. */
export function shared<Args, Value>(read: (scope: Scope, args: Args) => Promise<Value>) {
  const load = defineLoader(async (scope, keys) => {
    const answers = new Map<string, { value: Value }>();
    // Side by side they would all come to their sums at the same time, and nobody else would have a turn.
    for (const key of keys) answers.set(key, { value: await read(scope, JSON.parse(key) as Args) });
    return answers;
  });
  return async (_: unknown, args: Args, context: Context) => (await load(context, JSON.stringify(args)))!.value;
}
