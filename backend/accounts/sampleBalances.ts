import type { Scope } from '../frame/context.ts';
import type { Sample } from '../frame/feature.ts';
import { found } from '../frame/refusal.ts';
import { listAccounts } from './accounts.ts';
import { centsOn, loadHistory, replaceTold } from './balances.ts';
import { asDisplayed } from './netWorth.ts';
import { daysBetween, toDayNumber } from './days.ts';

/** How low a balance may sink, as a fraction of what it was meant to be today. */
const LOWEST_SHARE = 0.15;

/**
 * Makes the balance of every account that has transactions move with them, day by day and to the cent. It ends on
 * the balance that the account was given, unless that would have overdrawn an asset or overpaid a debt on the way. A
 * card is paid off each month, so it owes what was bought since.
 */
export async function followSampleTransactions(scope: Scope, { from, today }: Sample) {
  const flows = await scope.db
    .selectFrom('transaction')
    .select(({ fn }) => ['accountId', 'date', fn.sum<number>('cents').as('cents')])
    .where('parentId', 'is', null)
    .groupBy(['accountId', 'date'])
    .execute();
  const flowsByAccount = Map.groupBy(flows, ({ accountId }) => accountId);
  const [firstDay, lastDay] = [toDayNumber(from), toDayNumber(today)];

  for (const account of await listAccounts(scope)) {
    const centsByDay = new Map(flowsByAccount.get(account.id)?.map(({ date, cents }) => [toDayNumber(date), cents]));
    if (centsByDay.size === 0 || account.trackingMethod === 'holdings') continue;

    let moved = 0;
    const movedByDay = daysBetween(firstDay, lastDay).map(
      (day) => (moved += asDisplayed(account, centsByDay.get(day) ?? 0)),
    );
    const lowest = Math.min(...movedByDay);
    const wanted = asDisplayed(account, centsOn(found(await loadHistory(scope, account.id), 'account'), lastDay));
    const opening =
      account.type === 'credit'
        ? Math.max(0, -lowest)
        : Math.max(wanted - moved, Math.round(wanted * LOWEST_SHARE) - lowest);
    const dailyCents = movedByDay.map((cents) => asDisplayed(account, opening + cents));
    // What is kept by hand was told now and then, and follows its transactions in between.
    const toldOn = [firstDay, toDayNumber(scope.dayOf(account.balanceUpdatedAt))];
    const told = dailyCents.map((cents, index) => (toldOn.includes(firstDay + index) ? cents : null));
    await replaceTold(scope, account.id, { firstDay, dailyCents: account.isManual ? told : dailyCents });
  }
}
