import { DEFAULT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { addMonths, countMonths, startOfMonth } from '../frame/months.ts';
import { plannedIn, savePlan } from '../frame/plannedAmounts.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type {
  QueryDebtPaydownMonthlyBudgetAmountsArgs,
  SaveDebtPaydownProjectionToBudgetInput,
  SetDebtPaydownBudgetAmountInput,
} from '../generated/resolvers.ts';
import { hasArrived } from '../transactions/filters.ts';
import { IS_DEBT_PAYMENT } from '../transactions/paydownLinks.ts';
import { hasCourse, projectDebts, readPlannedDebts, toStrategy } from './plan.ts';
import { isPaidOff } from './simulation.ts';

/** A client that asks for more would have the server build rows without end. */
const MAX_MONTHS = 240;

/** What was paid toward each debt by month, as `accountId:month`. */
async function readPayments({ db }: Scope, firstMonth: string, endMonth: string) {
  const rows = await db
    .selectFrom('transaction')
    .select(['accountId', 'date', 'cents'])
    .where('isLinkedToPaydownBudget', '=', true)
    .where('hasSplits', '=', false)
    .where('date', '>=', firstMonth)
    .where('date', '<', endMonth)
    .where(IS_DEBT_PAYMENT)
    .where(hasArrived)
    .execute();
  const payments = new Map<string, number>();
  for (const { accountId, date, cents } of rows) {
    const key = `${accountId}:${startOfMonth(date)}`;
    payments.set(key, (payments.get(key) ?? 0) + cents);
  }
  return payments;
}

/** What the budget plans for each debt of the plan until it is paid off, and what was paid toward it. */
export async function readBudget(scope: Scope, { startMonth, endMonth }: QueryDebtPaydownMonthlyBudgetAmountsArgs) {
  const firstMonth = startOfMonth(startMonth);
  const length = Math.min(Math.max(0, countMonths(firstMonth, endMonth) + 1), MAX_MONTHS);
  const months = Array.from({ length }, (_, index) => addMonths(firstMonth, index));
  const plans = Map.groupBy(
    await scope.db.selectFrom('debtPaydownBudget').selectAll().orderBy('month').execute(),
    ({ accountId }) => accountId,
  );
  const payments = await readPayments(scope, firstMonth, addMonths(firstMonth, length));

  const { accounts, isPlannedIn } = await readPlannedDebts(scope, months);
  return accounts.map((account) => ({
    // Of these months alone, so that a client may keep the rows of several months.
    id: `${account.id}:${firstMonth}:${length}`,
    account,
    monthlyAmounts: months.map((month) => {
      const id = `${account.id}:${month}`;
      const isPlanned = isPlannedIn(account, month);
      const own = plans.get(account.id) ?? [];
      const planned = isPlanned ? plannedIn(own, month) : 0;
      const actual = (isPlanned && payments.get(id)) || 0;
      return {
        id,
        account,
        month,
        plannedAmount: fromCents(planned),
        nextPlannedAmount: fromCents(plannedIn(own, addMonths(month, 1))),
        actualAmount: fromCents(actual),
        remainingAmount: fromCents(planned - actual),
      };
    }),
  }));
}

async function requirePlannedAccount(scope: Scope, id: string | null | undefined, month: string) {
  const { accounts } = await readPlannedDebts(scope, [month]);
  return found(
    accounts.find((account) => account.id === id),
    'debt',
  );
}

/** Plans a month of one debt, or every month from it on, whatever those had. */
export async function setBudgetAmount(scope: Scope, input: SetDebtPaydownBudgetAmountInput) {
  const { accountId, amount, applyToFuture, month: day } = input;
  if (typeof amount !== 'number' || !day) throw new Refusal(DEFAULT_REQUIRED_MESSAGE, { field: 'amount' });
  if (amount < 0) throw new Refusal("A payment can't be negative.", { field: 'amount' });
  const month = startOfMonth(day);
  const account = await requirePlannedAccount(scope, accountId, month);
  const cents = toCents(amount, 'amount');
  await savePlan(
    scope.db,
    'debtPaydownBudget',
    { accountId: account.id },
    [month],
    () => cents,
    applyToFuture ?? false,
  );
}

/**
 * Plans the projected payments of the chosen debts from this month on. Others, and those without any, stay as they are. So do cards
 * that are paid in full, since the budget has their purchases.
 */
export async function saveProjection(scope: Scope, input: SaveDebtPaydownProjectionToBudgetInput) {
  const chosen = new Set(input.accountIdsToInclude ?? []);
  const projected = (await projectDebts(scope, toStrategy(input))).filter(({ debt }) => chosen.has(debt.account.id));
  if (projected.length < chosen.size)
    throw new Refusal('One of these accounts is no longer part of your pay down plan.');
  const courses = projected.filter((course) => !course.debt.isPaidInFull && (hasCourse(course) || isPaidOff(course)));
  const firstMonth = startOfMonth(scope.today());

  for (const course of courses) {
    const { debt, payments } = course;
    const months = payments.map((_, index) => addMonths(firstMonth, index));
    const planned = payments.map((cents, index) => (index === 0 && debt.isPaid ? cents + debt.paymentCents : cents));
    // A debt that outlasts the forecast goes on as it was.
    if (isPaidOff(course)) months.push(addMonths(firstMonth, payments.length));
    const centsIn = (month: string) => planned[countMonths(firstMonth, month)] ?? 0;
    await savePlan(scope.db, 'debtPaydownBudget', { accountId: debt.account.id }, months, centsIn);
  }
}
