import type { Context, Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { QueryRecapArgs } from '../generated/resolvers.ts';
import { requireAiFeatures } from '../household/preferences.ts';
import type { Period } from '../reviews/period.ts';
import { toCard } from './cards/card.ts';
import { intro } from './cards/intro.ts';
import { netWorth } from './cards/netWorth.ts';
import { outro } from './cards/outro.ts';
import { recurring } from './cards/recurring.ts';
import { spending } from './cards/spending.ts';
import { hasRecords, readFigures } from './figures.ts';
import type { Content } from './tables.ts';
import { requireEndedWeek } from './week.ts';

async function write(scope: Scope, week: Period): Promise<Content> {
  if (!(await hasRecords(scope, week))) throw new Refusal('None of your accounts goes back to this week.');
  const figures = await readFigures(scope, week);
  const overview = toCard('intro', 'Overview', intro(figures));
  return {
    summary: `${overview.headline} ${overview.message}`,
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

const toRecap = ({ id, startDate, endDate, content, createdAt }: Row<'weeklyRecap'>) => ({
  ...{ ...content, id, createdAt, updatedAt: createdAt },
  dateRangeStart: startDate,
  dateRangeEnd: endDate,
});

/** Lets a test hold a recap back, as if it took its time. The name is "recap.ready", for so many questions. */
const isHeldBack = ({ services: { settings, controls }, householdId }: Context) =>
  settings.testControls && controls.admit({ householdId }, { name: 'recap.ready' }) !== undefined;

/** The recap of a week: written when it is first asked for, and kept. Null while it isn't there yet. */
export async function readRecap(context: Context, { startDate, endDate }: QueryRecapArgs) {
  await requireAiFeatures(context);
  const week = requireEndedWeek(startDate, endDate, context.today());
  if (isHeldBack(context)) return null;
  const { db, now } = context;
  const kept = await db.selectFrom('weeklyRecap').selectAll().where('startDate', '=', startDate).executeTakeFirst();
  if (kept) return toRecap(kept);
  const content = await write(context, week);
  const record = { id: newId(), startDate, endDate, createdAt: now().toISOString() };
  await db
    .insertInto('weeklyRecap')
    .values({ ...record, content: JSON.stringify(content) })
    .execute();
  return toRecap({ ...record, householdId: context.householdId, content });
}
