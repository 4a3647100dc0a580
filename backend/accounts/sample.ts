/*
 * Fills a sample household with accounts, each with a balance for every day from the sample's
 * first day to today. `addSampleAccounts` walks the chosen list in order. For each linked account
 * it finds or creates the institution's credential, then inserts the account, then saves the
 * history that `trendHistory` works out backwards from today's balance. That order matters,
 * because accounts refer to credentials and balances refer to accounts. The map of credentials is
 * shared by the whole run, so the loop handles one account at a time.
 */
import { listBusinessEntities } from '../businessEntities/businessEntities.ts';
import type { Scope } from '../frame/context.ts';
import { MINUTE_MS, stampAfter } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { toCents } from '../frame/money.ts';
import { found } from '../frame/refusal.ts';
import { findInstitution } from '../institutions/institutions.ts';
import { INVESTMENT_TYPE, typeColumns } from './accountTypes.ts';
import { saveBalances } from './balances.ts';
import { daysBetween, toDayNumber } from './days.ts';
import { listSampleAccounts, type SampleAccount } from './sampleAccounts.ts';

/**
 * Twelve steps of 30 days count as a year of growth, so a full `yearlyGrowth` is undone after
 * about 360 days.
 */
const DAYS_BETWEEN_STATEMENTS = 30;

/** A history that leads up to today's balance in monthly steps, as statements and valuations would. */
function trendHistory(
  { balance = 0, yearlyGrowth = 0, institutionId }: SampleAccount,
  { from, today, random }: Sample,
) {
  const [firstDay, lastDay] = [toDayNumber(from), toDayNumber(today)];
  const offset = random.int(0, DAYS_BETWEEN_STATEMENTS - 1);
  const dailyCents = daysBetween(firstDay, lastDay).map((day) => {
    // Counts the steps back from today. The offset shifts the days on which the balance changes,
    // so accounts don't all step together: with an offset of 10, the first change lies 20 days
    // back, as (20 + 10) / 30 = 1. Being at most 29, it leaves today at step 0 and so at the exact
    // balance.
    const steps = Math.floor((lastDay - day + offset) / DAYS_BETWEEN_STATEMENTS);
    // Growth is undone by division: 31,260.18 at 0.18 a year was 31,260.18 / 1.18 = 26,491.68
    // twelve steps ago. A debt with negative growth was larger before.
    const dollars = balance / (1 + yearlyGrowth) ** (steps / 12);
    // Linked accounts keep their cents, while manual ones are rounded to whole dollars, as an
    // estimate would be.
    return institutionId ? toCents(dollars) : Math.round(dollars) * 100;
  });
  return { firstDay, dailyCents };
}

export async function addSampleAccounts(scope: Scope, sample: Sample) {
  const { db } = scope;
  // Noon in UTC keeps the stamp on the sample's first day in nearly every time zone.
  const createdAt = `${sample.from}T12:00:00.000Z`;
  const [business] = await listBusinessEntities(scope);
  const credentialIds = new Map<string, string>();

  // Gives one credential for each institution. The first account listed there decides whose it is,
  // and later accounts reuse it even if their owner differs.
  async function connect(institutionId: string, userId: string) {
    const known = credentialIds.get(institutionId);
    if (known) return known;
    const id = newId();
    const [dataProvider] = found(findInstitution(institutionId), 'institution').dataProviders;
    await db.insertInto('credential').values({ id, institutionId, dataProvider, userId, createdAt }).execute();
    credentialIds.set(institutionId, id);
    return id;
  }

  for (const [order, account] of listSampleAccounts(sample.accounts).entries()) {
    const { name, type, subtype, institutionId, owner } = account;
    const id = newId();
    // Linked accounts look updated 90 to 400 minutes ago, manual ones about 2 to 14 days ago.
    const minutesSinceUpdate = institutionId ? sample.random.int(90, 400) : sample.random.int(3_000, 20_000);
    // The account's own `columns` are spread first, so the values set after them win if a name
    // occurs twice.
    await db
      .insertInto('account')
      .values({
        ...account.columns,
        ...typeColumns(type, subtype),
        id,
        name: sample.named(name),
        order,
        isManual: !institutionId,
        credentialId: institutionId && (await connect(institutionId, sample[owner ?? 'ownerId'])),
        mask: institutionId && String(sample.random.int(0, 9999)).padStart(4, '0'),
        ownerUserId: owner && sample[owner],
        businessEntityId: account.isBusiness ? business?.id : null,
        trackingMethod: type === INVESTMENT_TYPE ? 'holdings' : null,
        balanceUpdatedAt: stampAfter(scope.now(), -minutesSinceUpdate * MINUTE_MS),
        createdAt,
      })
      .execute();
    await saveBalances(scope, id, institutionId ? 'connection' : 'member', trendHistory(account, sample));
  }
}
