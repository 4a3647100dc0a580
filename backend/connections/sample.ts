import { typeColumns } from '../accounts/accountTypes.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { saveBalances } from '../accounts/balances.ts';
import { daysBetween, toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';

const MOVED_BANK_DAYS_AGO = 96;
const DELETED_DAYS_AGO = 11;

/** One connection that was given up and one account that was deleted. A sample of a wanted size has neither. */
export async function addSampleConnections(scope: Scope, { from, today, ownerId, accounts: wantedCount }: Sample) {
  if (wantedCount !== undefined) return;
  const { db } = scope;
  const createdAt = `${from}T12:00:00.000Z`;
  const known = await listAccounts(scope);
  const daysAgo = (days: number) => stampAfter(scope.now(), -days * DAY_MS);

  async function addAccount(
    name: string,
    subtype: string,
    cents: number,
    columns: { credentialId: string; mask: string; order: number; balanceUpdatedAt: string; deletedAt?: string },
  ) {
    const id = newId();
    const account = { ...typeColumns('depository', subtype), ...columns, id, name, isManual: false, createdAt };
    await db.insertInto('account').values(account).execute();
    const days = daysBetween(toDayNumber(from), toDayNumber(today));
    await saveBalances(scope, id, 'connection', { firstDay: toDayNumber(from), dailyCents: days.map(() => cents) });
  }

  const endedAt = daysAgo(MOVED_BANK_DAYS_AGO);
  const ended = {
    id: newId(),
    institutionId: 'bramblegate',
    dataProvider: 'PLAID',
    userId: ownerId,
    syncDisabledAt: endedAt,
    syncDisabledReason: 'user_disabled',
    createdAt,
  };
  await db.insertInto('credential').values(ended).execute();
  await addAccount('Old Savings', 'savings', 412_55, {
    credentialId: ended.id,
    mask: '7702',
    order: known.length,
    balanceUpdatedAt: endedAt,
  });

  const bank = known.find(({ credentialId }) => credentialId !== null);
  if (!bank?.credentialId) return;
  const deletedAt = daysAgo(DELETED_DAYS_AGO);
  await addAccount('Holiday Savings', 'savings', 1_320_00, {
    credentialId: bank.credentialId,
    mask: '3318',
    order: known.length + 1,
    balanceUpdatedAt: deletedAt,
    deletedAt,
  });
}
