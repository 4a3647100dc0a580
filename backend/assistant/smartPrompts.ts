import { sortBy } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import { composeSmartPrompts } from './answerer/smartPrompts.ts';

const MAX_PROMPTS = 5;

/** Questions about this household's own figures. Each is kept from when it first came up, with how it did. */
export async function listSmartPrompts(scope: Scope, limit?: number | null) {
  const { db, userId, now } = scope;
  const suggestions = (await composeSmartPrompts(scope)).slice(0, Math.max(0, limit ?? MAX_PROMPTS));
  if (suggestions.length === 0) return [];
  const texts = suggestions.map(({ promptText }) => promptText);
  const readPrompts = async () => {
    const own = db.selectFrom('smartPrompt').selectAll().where('userId', '=', userId);
    const rows = await own.where(isAmong('promptText', texts)).execute();
    return sortBy(rows, [({ promptText }) => texts.indexOf(promptText)]);
  };
  const known = await readPrompts();
  if (known.length === new Set(texts).size) return known;
  await db
    .insertInto('smartPrompt')
    .values(
      suggestions.map(({ promptSegments, ...suggestion }) => ({
        ...{ id: newId(), userId, createdAt: now().toISOString(), impressionCount: 0, clickCount: 0 },
        ...{ category: null, subjectType: null, subjectName: null, ...suggestion },
        promptSegments: JSON.stringify(promptSegments),
      })),
    )
    .onConflict((conflict) => conflict.columns(['userId', 'promptText']).doNothing())
    .execute();
  return readPrompts();
}

/** Counts the prompts as shown, and gives how many there were. */
export async function countImpressions({ db, userId }: Scope, ids: string[]) {
  const { numUpdatedRows } = await db
    .updateTable('smartPrompt')
    .set(({ eb }) => ({ impressionCount: eb('impressionCount', '+', 1) }))
    .where('userId', '=', userId)
    .where(isAmong('id', ids))
    .executeTakeFirstOrThrow();
  return Number(numUpdatedRows);
}

export async function countClick({ db, userId }: Scope, id: string) {
  const { numUpdatedRows } = await db
    .updateTable('smartPrompt')
    .set(({ eb }) => ({ clickCount: eb('clickCount', '+', 1) }))
    .where('userId', '=', userId)
    .where('id', '=', id)
    .executeTakeFirstOrThrow();
  found(numUpdatedRows || undefined, 'prompt');
}
