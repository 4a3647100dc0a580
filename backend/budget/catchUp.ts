import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { comeOver } from './comingOver.ts';
import { savePast } from './correcting.ts';
import { NEVER, readLastWritten, readUnwritten } from './past.ts';
import { readSetup } from './setup.ts';

/** Writes down what each category had in the months that have ended since. */
export async function writePast(scope: Scope) {
  if ((await readLastWritten(scope)) === NEVER) await comeOver(scope);
  const lastWritten = await readLastWritten(scope);
  if (addMonths(lastWritten, 1) >= startOfMonth(scope.today())) return;
  await savePast(scope, await readUnwritten(scope, await readSetup(scope), lastWritten));
}
