/*
 * Fills a sample household with goals, along with the contributions, plans, purchases and account
 * link that put each into its state. Amounts follow from the balances the accounts really have, so
 * the goals don't claim more than is there. For each goal the row comes first, then its events,
 * then what is worked out from them, such as a target. Changes of the linked account are settled
 * at the very end.
 */
import { listAccounts, type Account } from '../accounts/accounts.ts';
import { readDisplayCents } from '../accounts/netWorth.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { found } from '../frame/refusal.ts';
import { PICTURES_PATH } from '../pictures/pictures.ts';
import { selectListed } from '../transactions/filters.ts';
import { settle } from './accountLinks.ts';
import { includeAccounts } from './accountMoney.ts';
import { coverSpending } from './covers.ts';
import { addEvents } from './events.ts';
import { loadFigures, sumRemaining } from './figures.ts';
import type { Goal } from './goals.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import { setPlan } from './plans.ts';
import { linkTransactions } from './transactionLinks.ts';

/** The day after the monthly transfer to savings. */
const CONTRIBUTION_DAY = 4;
/** Together they come to that transfer. */
const MONTHLY_DOLLARS = { downPayment: 450, repairs: 250 };
const LINKED_FOR_DAYS = 60;
const GROWTH_PERCENT = 6;

const noonOf = (day: string) => `${day}T12:00:00.000Z`;
/**
 * Rounds down to a multiple of so many dollars and returns cents: 123,456 cents to whole tens
 * gives 123,000.
 */
const toWhole = (cents: number, dollars: number) => 100 * dollars * Math.floor(cents / 100 / dollars);

/**
 * Shares the sample's first day and today among its helpers, so that no contribution day falls
 * before the sample begins.
 */
function createSampler(scope: Scope, { from, today }: Sample) {
  const addGoal = async (
    name: string,
    priority: number,
    { picture, ...columns }: Partial<Goal> & { type: string; picture: string },
  ) => {
    const goal = {
      ...columns,
      id: newId(),
      name,
      priority,
      imageStorageProvider: 'local',
      imageStorageProviderId: `${PICTURES_PATH}/${picture}.svg`,
      createdAt: columns.createdAt ?? noonOf(from),
    };
    await scope.db.insertInto('savingsGoal').values(goal).execute();
    return goal.id;
  };

  /** The months' contribution days from one up to another, the last first. */
  const listDays = (count: number, last = today) =>
    Array.from({ length: count + 1 }, (_, index) =>
      shiftDay(startOfMonth(last), { months: -index, days: CONTRIBUTION_DAY - 1 }),
    )
      .filter((day) => day <= last && day >= from)
      .slice(0, count);

  /** Saves up to an amount: so much each month, and what that doesn't come to at the start. */
  async function save(
    goalId: string,
    { id: accountId }: Account,
    totalCents: number,
    monthlyCents: number,
    days: string[],
  ) {
    // What the monthly amounts leave open: 8,000 dollars with 14 payments of 400 leave 2,400.
    // Fewer days make this larger and the total stays the same. If nothing is left, no opening
    // event is written.
    const first = totalCents - monthlyCents * days.length;
    // The days run from last to first, so the final one is the earliest. Four days before the 4th
    // is the end of the month before, which puts the opening amount ahead of the payments. Without
    // any days it counts back from today.
    const start = shiftDay(days.at(-1) ?? today, { days: -CONTRIBUTION_DAY });
    const event = { goalId, accountId, type: 'contribution' } as const;
    await addEvents(scope, [
      ...(first > 0 ? [{ ...event, cents: first, date: start, createdAt: noonOf(start), isInitial: true }] : []),
      ...days.map((date) => ({ ...event, cents: monthlyCents, date, createdAt: noonOf(date), includeInBudget: true })),
    ]);
    await includeAccounts(scope, [accountId]);
  }

  return { addGoal, listDays, save };
}

/**
 * Apart from adding the goal, because some targets are known only once its money and purchases are
 * in.
 */
const setTarget = ({ db }: Scope, id: string, targetCents: number, targetDate: string) =>
  db.updateTable('savingsGoal').set({ targetCents, targetDate }).where('id', '=', id).execute();

/** Two purchases by card for a goal: a payment of the card covers the earlier one, and a later payment fits the other. */
async function spendByCard(scope: Scope, goalId: string, { id: accountId }: Account, today: string) {
  const categoryIdOf = await readSystemCategoryIds(scope);
  const since = shiftDay(startOfMonth(today), { months: -3 });
  // Outgoing money only, newest first. The picks of payments below depend on this order.
  const recent = await selectListed(scope)
    .select(['id', 'accountId', 'date', 'cents', 'categoryId', 'parentId'])
    .where('date', '>=', since)
    .where('cents', '<', 0)
    .orderBy('date', 'desc')
    .execute();
  const payments = recent.filter(
    (payment) => payment.accountId === accountId && payment.categoryId === categoryIdOf('credit_card_payment'),
  );
  const cards = (await listAccounts(scope, { accountType: 'credit' })).map(({ id }) => id);
  const wanted = [categoryIdOf('home_improvement'), categoryIdOf('household_supplies')];
  // Amounts are negative, so the ascending order puts the largest purchase first.
  const purchases = recent
    .filter(({ accountId, categoryId, parentId }) => {
      return cards.includes(accountId) && wanted.includes(categoryId) && !parentId;
    })
    .sort((one, other) => one.cents - other.cents);

  const latest = payments[0];
  // Strictly before the latest, so that two payments on one day don't count as an earlier and a
  // later one.
  const earlier = payments.find(({ date }) => latest && date < latest.date);
  if (!latest || !earlier) return;
  // The largest purchase made by the day of the earlier payment, as a payment can't cover what was
  // bought after it.
  const covered = purchases.find(({ date }) => date <= earlier.date);
  const others = purchases.filter(({ id, date }) => id !== covered?.id && date <= latest.date);
  // Rather one made between the two payments, which only the later can cover. Failing that, the
  // largest of the others will do.
  const waiting = others.find(({ date }) => date > earlier.date) ?? others[0];
  if (!covered || !waiting) return;
  // Linked to the account that pays the card, not to the card, since that is where the goal's
  // money lies.
  await linkTransactions(scope, [covered.id, waiting.id], { goalId, accountId });
  // Linking has created the event, and covering asks for its id and not for the transaction's.
  const event = await scope.db
    .selectFrom('savingsGoalEvent')
    .select('id')
    .where('transactionId', '=', covered.id)
    .executeTakeFirstOrThrow();
  await coverSpending(scope, { spendingEventIds: [event.id], reconciliationTransactionId: earlier.id });
}

/** Five goals, one in each state. A household with fewer accounts has those that its accounts can hold. */
export async function addSampleGoals(scope: Scope, sample: Sample) {
  if (sample.earlierGoals) return;
  const { today } = sample;
  const { addGoal, listDays, save } = createSampler(scope, sample);
  // Accounts of a business are left out, so the personal goals never draw on them.
  const accounts = (await listAccounts(scope)).filter(({ businessEntityId }) => !businessEntityId);
  const ofSubtype = (subtype: string) => accounts.find((account) => account.subtype === subtype);
  const [savings, checking, pension] = [ofSubtype('savings'), ofSubtype('checking'), ofSubtype('st_401k')];
  const month = startOfMonth(today);

  if (savings) {
    const balance = await readDisplayCents(scope, savings);

    // Two fifths of the balance for this goal and at most 45 percent for the next leave part of
    // the account free, unless it holds too little for one monthly payment.
    const emergency = toWhole(balance * 0.4, 500);
    // A twentieth each month: 14 payments come to at most 70 percent, and the opening amount
    // supplies the rest.
    const monthly = toWhole(emergency / 20, 10);
    // Falls in the third month before this one: in March it is in December. The goal was thus
    // finished a while ago.
    const lastPayment = shiftDay(month, { months: -2, days: -1 });
    const emergencyId = await addGoal('Emergency Fund', 1, { type: 'emergency_fund', picture: 'emergency-fund' });
    await save(emergencyId, savings, emergency, monthly, listDays(14, lastPayment));
    // The target is just what was saved, so the goal is completed.
    await setTarget(scope, emergencyId, emergency, endOfMonth(lastPayment));

    const downPaymentId = await addGoal('Down Payment', 2, { type: 'home_down_payment', picture: 'down-payment' });
    const monthlyCents = 100 * MONTHLY_DOLLARS.downPayment;
    const days = listDays(12);
    // At least one month's amount, even if the balance is very small.
    await save(downPaymentId, savings, Math.max(toWhole(balance * 0.45, 100), monthlyCents), monthlyCents, days);
    await setTarget(scope, downPaymentId, 60_000_00, endOfMonth(addMonths(month, 36)));
    // Planned from the month of the earliest contribution on, and for the savings account itself,
    // so that past months show a plan too.
    await setPlan(scope, downPaymentId, savings.id, {
      month: days.at(-1) ?? month,
      amount: MONTHLY_DOLLARS.downPayment,
    });

    const archivedAt = noonOf(shiftDay(today, { days: -100 }));
    const laptopId = await addGoal('New Laptop', 5, {
      type: 'savings',
      picture: 'laptop',
      archivedAt,
      targetCents: 1_200_00,
    });
    // Six payments of 200 make up the 1,200 without an opening amount. They end 110 days ago, ten
    // days before the goal was archived.
    await save(laptopId, savings, 1_200_00, 200_00, listDays(6, shiftDay(today, { days: -110 })));
  }

  if (checking) {
    const repairsId = await addGoal('House Repairs', 3, { type: 'savings', picture: 'tools', isSinkingFund: true });
    const monthlyCents = 100 * MONTHLY_DOLLARS.repairs;
    const days = listDays(10);
    // The total is exactly the sum of the payments, so no opening amount is written.
    await save(repairsId, checking, monthlyCents * days.length, monthlyCents, days);
    // Goes to the general bucket, unlike the plan for the down payment, which belongs to an
    // account.
    await setPlan(scope, repairsId, null, { month: days.at(-1) ?? month, amount: MONTHLY_DOLLARS.repairs });
    await spendByCard(scope, repairsId, checking, today);
    // What is saved and planned by then, so that it is exactly on track.
    const { netContribution, currentBudget } = found(await loadFigures(scope, repairsId), 'goal');
    // What the plan still expects this month. If more was put in than planned, that doesn't lower
    // the sum.
    const stillThisMonth = Math.max(0, sumRemaining(currentBudget));
    // With 2,340 dollars saved and nothing more due this month, six payments of 250 lead to 3,840,
    // and the target becomes 3,800. Rounding down keeps it within reach of the plan.
    const reached = toWhole(netContribution + stillThisMonth + 6 * monthlyCents, 100);
    await setTarget(scope, repairsId, reached, endOfMonth(addMonths(month, 6)));
  }

  if (pension) {
    const linkedOn = shiftDay(today, { days: -LINKED_FOR_DAYS });
    // The later of the two days, so that a short sample doesn't start the link before its own
    // first day.
    const startDay = linkedOn > sample.from ? linkedOn : sample.from;
    // The balance on the day of linking, not today's: what has changed since then is to show up as
    // events of its own.
    const balance = await readDisplayCents(scope, pension, startDay);
    const goalId = await addGoal('Retirement', 4, {
      type: 'retirement',
      picture: 'retirement',
      createdAt: noonOf(startDay),
      targetCents: toWhole(balance * 2.5, 5000),
      targetDate: endOfMonth(addMonths(month, 12 * 20)),
    });
    const accountId = pension.id;
    await scope.db.updateTable('account').set({ growthRate: GROWTH_PERCENT }).where('id', '=', accountId).execute();
    await includeAccounts(scope, [accountId]);
    // The whole balance goes to the goal, as a linked account leaves nothing for others.
    await addEvents(scope, [
      {
        goalId,
        accountId,
        type: 'contribution',
        cents: balance,
        date: startDay,
        createdAt: noonOf(startDay),
        isInitial: true,
      },
    ]);
    const link = { accountId, goalId, startDay, includeRebalancesInBudget: false };
    await scope.db.insertInto('savingsGoalLink').values(link).execute();
  }
  // Has to come last, when the link and its opening amount are stored, so that the changes since
  // the start day are booked on top of them.
  await settle(scope);
}
