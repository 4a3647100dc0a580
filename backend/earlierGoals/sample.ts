/*
 * Fills a sample household with earlier goals, their plans, allocations and linked transactions,
 * if the sample asks for them. Accounts and transactions have to exist already, since goals are
 * matched to accounts by name and take their contributions from credits on record. The goals are
 * added one after another, which gives them their priorities and decides who gets which credits.
 */
import { listAccounts } from '../accounts/accounts.ts';
import { readBalanceCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { selectListed } from '../transactions/filters.ts';
import { optionOf, type EarlierGoal } from './earlierGoals.ts';

const MONTHS_OF_CONTRIBUTIONS = 9;
/**
 * Both are taken from the same account, so about a quarter of its balance stays unallocated.
 */
const SHARE_OF_SAVINGS = { emergency: 0.55, vacation: 0.2 };
const DEBT_MONTHS_AGO = 14;

interface Share {
  /** By name, as the sample household calls it. */
  account: string;
  /** Of today's balance; absent for all of it, whatever it will be. */
  part?: number;
}

/** A household that has yet to be updated: goals in each of the states that the update meets. */
export async function addSampleGoals(scope: Scope, { earlierGoals, today, from, named }: Sample) {
  // Without this option not even the row below is written, and `readUpdate` then finds nothing, as
  // for a household that never had earlier goals.
  if (!earlierGoals) return;
  const { db } = scope;
  // `hasEarlierGoals` needs this row, with no `completedAt`, to see that the update is still
  // ahead.
  await db.insertInto('goalsUpdate').values({ status: null, errorMessage: null, completedAt: null }).execute();
  const accounts = await listAccounts(scope);
  const createdAt = `${from}T12:00:00.000Z`;
  const month = startOfMonth(today);
  // Shared by all calls of `add`, so the order of the calls is the priority, starting at 1. A goal
  // that is left out leaves no gap.
  let priority = 0;

  // `shares` and `monthly` go into tables of their own; the remaining columns are spread in last
  // and win over the defaults. `monthly` is in dollars, unlike the columns in cents.
  async function add(
    name: string,
    objective: string,
    { shares = [], monthly, ...columns }: Partial<EarlierGoal> & { shares?: Share[]; monthly?: number } = {},
  ) {
    const id = newId();
    const option = optionOf({ objective });
    await db
      .insertInto('earlierGoal')
      .values({
        id,
        name,
        objective,
        priority: ++priority,
        imageStorageProvider: option?.defaultImageStorageProvider,
        imageStorageProviderId: option?.defaultImageStorageProviderId,
        createdAt,
        ...columns,
      })
      .execute();
    if (monthly) {
      // One row that holds onwards covers the nine months before this one, the current month and
      // those to come.
      const start = addMonths(month, -MONTHS_OF_CONTRIBUTIONS);
      await db
        .insertInto('earlierGoalPlan')
        .values({ goalId: id, month: start, isOnwards: true, cents: monthly * 100 })
        .execute();
    }
    for (const { account: accountName, part } of shares) {
      const account = accounts.find((candidate) => candidate.name === named(accountName));
      // A sample without this account still gets the goal, only without the share.
      if (!account) continue;
      // Rounds to whole hundreds of dollars: 0.55 of 18_340_00 is 10_087_00, which becomes
      // 10_100_00. Without a `part` this stays undefined and is stored as null, for the whole
      // balance.
      const cents = part && Math.round((part * (await readBalanceCents(scope, account))) / 100_00) * 100_00;
      await db
        .insertInto('earlierGoalAllocation')
        .values({
          id: newId(),
          goalId: id,
          accountId: account.id,
          cents: cents ?? null,
          monthStartCents: cents ?? 0,
          changedMonth: addMonths(month, -1),
        })
        .execute();
      await linkContributions(id, account.id);
    }
  }

  /** Money that came into the account, shared out among its goals by whoever has none yet. */
  async function linkContributions(goalId: string, accountId: string) {
    const since = shiftDay(month, { months: -MONTHS_OF_CONTRIBUTIONS });
    const credits = await selectListed(scope)
      .select('id')
      .where('accountId', '=', accountId)
      .where('cents', '>', 0)
      .where('date', '>=', since)
      .where('earlierGoalId', 'is', null)
      .orderBy('date')
      .execute();
    // Takes every other credit and leaves the rest to the next goal. Of ten, Emergency Fund links
    // five; Norway by Train then finds five and links three, so two stay without a goal.
    const chosen = credits.filter((_, index) => index % 2 === 0).map(({ id }) => id);
    await db.updateTable('transaction').set({ earlierGoalId: goalId }).where(isAmong('id', chosen)).execute();
  }

  await add('Emergency Fund', 'emergency_fund', {
    targetCents: 25_000_00,
    monthly: 300,
    shares: [{ account: 'Rainy Day Savings', part: SHARE_OF_SAVINGS.emergency }],
  });
  await add('Norway by Train', 'vacation', {
    targetCents: 7_500_00,
    monthly: 150,
    shares: [{ account: 'Rainy Day Savings', part: SHARE_OF_SAVINGS.vacation }],
  });
  await add('Retirement', 'retirement', {
    targetCents: 900_000_00,
    plannedPretaxCents: 800_00,
    monthly: 500,
    shares: [{ account: "Alex's 401(k)" }],
  });
  const carLoan = accounts.find(({ name }) => name === 'Car Loan');
  if (carLoan) {
    // Days compare as text. If the sample begins later than 14 months ago, the balance on its
    // first day is taken as what was owed at the start.
    const started = shiftDay(today, { months: -DEBT_MONTHS_AGO });
    await add('Car Loan', 'pay_off_car_loan', {
      startingCents: await readBalanceCents(scope, carLoan, started < from ? from : started),
      monthly: 385,
      shares: [{ account: 'Car Loan' }],
    });
  }
  await add('New Roof', 'savings', { targetCents: 12_000_00 });
  await add('Wedding', 'wedding', {
    targetCents: 14_000_00,
    archivedCents: 14_000_00,
    completedAt: createdAt,
    archivedAt: createdAt,
  });
}
