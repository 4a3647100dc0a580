import type { Context, Scope } from '../frame/context.ts';
import { getLatestToday } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { QueryHasRecapArgs, QueryRecapArgs } from '../generated/resolvers.ts';
import { requireAiFeatures } from '../household/preferences.ts';
import type { Period } from '../reviews/period.ts';
import { toCard } from './cards/card.ts';
import { intro } from './cards/intro.ts';
import { netWorth } from './cards/netWorth.ts';
import { outro } from './cards/outro.ts';
import { recurring } from './cards/recurring.ts';
import { spending } from './cards/spending.ts';
import { readFigures } from './figures.ts';
import { readKnownWeek } from './knownWeek.ts';
import type { Content } from './tables.ts';
import { lastWeekBefore, requireEndedWeek } from './week.ts';

async function write(scope: Scope, week: Period): Promise<Content> {
  const { isKnown, missing } = await readKnownWeek(scope, week);
  if (!isKnown) throw new Refusal('Nothing is known of this week.');
  const figures = await readFigures(scope, week, missing);
  const overview = toCard('intro', 'Overview', intro(figures));
  return {
    summary: `${overview.headline} ${overview.message}`.trimEnd(),
    sentiment: overview.sentiment ?? 'neutral',
    cards: [
      overview,
      toCard('net_worth', 'Net worth', netWorth(figures)),
      toCard('spending', 'Spending', spending(figures)),
      toCard('recurring', 'Recurring', recurring(figures)),
      toCard('outro', 'Conclusion', outro(figures)),
    ],
  };
}

const toRecap = ({ id, startDate, endDate, content, createdAt, updatedAt }: Row<'weeklyRecap'>) => ({
  ...{ ...content, id, createdAt, updatedAt: updatedAt ?? createdAt },
  dateRangeStart: startDate,
  dateRangeEnd: endDate,
});

/** Lets a test hold a recap back, as if it took its time. The name is "recap.ready", for so many questions. */
const isHeldBack = ({ services: { settings, controls }, householdId }: Context) =>
  settings.testControls && controls.admit({ householdId }, { name: 'recap.ready' }) !== undefined;

/** Writes the recap down, and notes when its words last changed. */
async function keep(scope: Scope, week: Period, content: Content, kept: Row<'weeklyRecap'> | undefined) {
  const words = JSON.stringify(content);
  if (kept && words === JSON.stringify(kept.content)) return kept;
  const { db } = scope;
  const at = scope.now().toISOString();
  if (kept) {
    await db.updateTable('weeklyRecap').set({ content: words, updatedAt: at }).where('id', '=', kept.id).execute();
    return { ...kept, content, updatedAt: at };
  }
  const { startDate, endDate } = week;
  const record = { id: newId(), startDate, endDate, createdAt: at, updatedAt: at };
  await db
    .insertInto('weeklyRecap')
    .values({ ...record, content: words })
    .execute();
  return { ...record, householdId: scope.householdId, content };
}

export const hasRecap = async (context: Context, { startDate, endDate }: QueryHasRecapArgs) =>
  (await readKnownWeek(context, requireEndedWeek(startDate, endDate, getLatestToday(context)))).isKnown;

/**
 * The recap of a week, or null while it isn't there yet. Banks report purchases days late, and members put categories
 * right, so last week's is written anew each time, to agree with the reports. One that was told before then stays.
 */
export async function readRecap(context: Context, { startDate, endDate }: QueryRecapArgs) {
  await requireAiFeatures(context);
  const today = context.today();
  const week = requireEndedWeek(startDate, endDate, getLatestToday(context));
  if (isHeldBack(context)) return null;
  const kept = await context.db
    .selectFrom('weeklyRecap')
    .selectAll()
    .where('startDate', '=', startDate)
    .executeTakeFirst();
  if (kept && startDate !== lastWeekBefore(today).startDate) return toRecap(kept);
  return toRecap(await keep(context, week, await write(context, week), kept));
}
