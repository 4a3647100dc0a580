import type { Scope } from './context.ts';
import type { Feature } from './feature.ts';

type Table = keyof NonNullable<Feature['references']>;

/** How many records refer to this one, by the name of their feature. */
export async function countReferences(scope: Scope, table: Table, id: string) {
  const counts: Record<string, number> = {};
  for (const { name, references } of scope.features) {
    const reference = references?.[table];
    if (reference) counts[name] = await reference.count(scope, id);
  }
  return counts;
}

/** Call it before the record is deleted. */
export async function moveReferences(scope: Scope, table: Table, id: string, successorId?: string) {
  for (const { references } of scope.features) await references?.[table]?.move(scope, id, successorId);
}
