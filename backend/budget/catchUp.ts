import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { comeOver } from './comingOver.ts';
import { readEnded, savePast } from './monthEnd.ts';
import { NEVER, readLastWritten } from './past.ts';

/** Writes down what each category had in the months that have ended since. What counts by now stays paid. */
export async function writePast(scope: Scope) {
  const lastWritten = await readLastWritten(scope);
  if (lastWritten === NEVER) await comeOver(scope);
  if (addMonths(lastWritten, 1) >= startOfMonth(scope.today())) return;
  const ended = await readEnded(scope);
  // Every query of a new household comes by here, and none may wait to write.
  if (ended.length === 0) return;
  await savePast(scope, ended);
  await scope.db.deleteFrom('formerPayment').where('wasPaid', '=', false).execute();
}
