import type { Scope } from './context.ts';
import type { References, ReferencesTo } from './feature.ts';

type Table = keyof ReferencesTo;

/** How many records refer to this one, by the name of their feature: of every one, or of those named. */
export async function countReferences(scope: Scope, table: Table, id: string, featureNames?: string[]) {
  const counts: Record<string, number> = {};
  for (const { name, references } of scope.features) {
    const reference = references?.[table];
    if (reference && (featureNames?.includes(name) ?? true)) counts[name] = await reference.count(scope, id);
  }
  return counts;
}

/** Whether anything refers to the record, of whichever kind that is. */
export async function isReferredTo(scope: Scope, id: string) {
  for (const { references = {} } of scope.features) {
    for (const { count } of Object.values(references) as References[]) if (await count(scope, id)) return true;
  }
  return false;
}

/** Call it before the record is deleted. */
export async function moveReferences(scope: Scope, table: Table, id: string, successorId?: string) {
  for (const { references } of scope.features) await references?.[table]?.move(scope, id, successorId);
}
