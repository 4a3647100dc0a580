import type { Insertable, Updateable } from 'kysely';
import { listAccounts, loadAccount, type Account } from '../accounts/accounts.ts';
import { fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { endOfMonth } from '../frame/months.ts';
import { found } from '../frame/refusal.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { readStatements } from '../plaid/statements.ts';
import { describeCard } from './liabilities.ts';

const FIRST_DUE_DAY = 21;

/** A statement closes with the month and is due in the last third of the next one, each card on its own day. */
const dueDateOf = ({ mask }: Account, closesOn: string) =>
  shiftDay(closesOn, { days: FIRST_DUE_DAY + (Number(mask) % 7 || 0) });

/** Finds the cards whose due dates are made up, since nobody tells those of a card that is kept by hand or by files. */
export async function listMadeUpBills({ db }: Scope) {
  const kept = db.selectFrom('account').select('account.id').where('credentialId', 'is', null);
  const bills = await db.selectFrom('liability').select('id').where('cardId', 'in', kept).execute();
  return new Set(bills.map(({ id }) => id));
}

/** Says what an expected statement comes to. An estimate, or the word that it is paid, was for a bill that nobody had seen. */
const closeStatement = ({ db }: Scope, id: string, told: Updateable<Tables['liabilityStatement']>) =>
  db
    .updateTable('liabilityStatement')
    .set({ ...told, changedCents: null, mark: null, markedAt: null })
    .where('id', '=', id)
    .execute();

/** The statements that a real card's bank has told, and the one to come, of which only the days can be guessed. */
async function takeOnStatements(scope: Scope, liabilityId: string, told: Row<'plaidStatement'>[]) {
  const { db } = scope;
  const selectKnown = () => db.selectFrom('liabilityStatement').selectAll().where('liabilityId', '=', liabilityId);
  for (const { closesOn, dueDate, cents: reportedCents } of told) {
    const statement = { closesOn, dueDate, reportedCents };
    const known = await selectKnown().where('closesOn', '>=', closesOn).executeTakeFirst();
    if (known && known.reportedCents !== null) continue;
    const expected = await selectKnown().where('reportedCents', 'is', null).executeTakeFirst();
    if (expected) await closeStatement(scope, expected.id, statement);
    else await insertMany(db, 'liabilityStatement', [{ ...statement, id: newId(), liabilityId }]);
  }
  const last = told.at(-1);
  if (!last || (await selectKnown().where('reportedCents', 'is', null).executeTakeFirst())) return;
  const [closesOn, dueDate] = [last.closesOn, last.dueDate].map((day) => shiftDay(day, { months: 1 }));
  await insertMany(db, 'liabilityStatement', [
    { id: newId(), liabilityId, closesOn: closesOn ?? '', dueDate: dueDate ?? '', reportedCents: null },
  ]);
}

/** Adds the statements up to the one that closes with this month, and tells what those that have closed come to. */
async function issueStatements(scope: Scope, liabilityId: string, cardId: string) {
  const { db } = scope;
  const told = await readStatements(scope, cardId);
  if (told) return takeOnStatements(scope, liabilityId, told);
  const card = await loadWorth(scope, found(await loadAccount(scope, cardId), 'account'));
  const today = scope.today();
  const amountOn = (closesOn: string) => (closesOn < today ? Math.max(0, -card.on(toDayNumber(closesOn))) : null);

  const known = await db.selectFrom('liabilityStatement').selectAll().where('liabilityId', '=', liabilityId).execute();
  for (const { id, closesOn, reportedCents } of known) {
    if (reportedCents !== null || closesOn >= today) continue;
    await closeStatement(scope, id, { reportedCents: amountOn(closesOn) });
  }

  const issued = new Set(known.map(({ closesOn }) => closesOn));
  const added: Insertable<Tables['liabilityStatement']>[] = [];
  const last = endOfMonth(today);
  for (let day = endOfMonth(fromDayNumber(card.firstDay)); day <= last; day = endOfMonth(shiftDay(day, { days: 1 }))) {
    if (issued.has(day)) continue;
    added.push({
      id: newId(),
      liabilityId,
      closesOn: day,
      dueDate: dueDateOf(card.account, day),
      reportedCents: amountOn(day),
    });
  }
  await insertMany(db, 'liabilityStatement', added);
}

/**
 * Stands in for the credit bureau: it knows the member's own credit cards and the shared ones, each once for the whole
 * household, and it works the statements of made-up ones out from the balances that the household sees.
 */
export async function receiveReport(scope: Scope, link: Row<'creditReportLink'>) {
  const { db } = scope;
  const reportedOn = scope.today();
  await db.updateTable('creditReportLink').set({ reportedOn }).where('id', '=', link.id).execute();
  if (!link.isBillSyncTrackingEnabled) return;

  const ofMember = (await listAccounts(scope, { accountSubtype: 'credit_card' })).filter(
    ({ closedOn, ownerUserId }) => closedOn === null && (ownerUserId === null || ownerUserId === link.userId),
  );
  await db
    .updateTable('liability')
    .set({ linkId: link.id })
    .where('linkId', 'is', null)
    .where(
      'cardId',
      'in',
      ofMember.map(({ id }) => id),
    )
    .execute();
  const known = await db.selectFrom('liability').selectAll().execute();
  const cards = ofMember.filter(({ id }) => known.every(({ cardId }) => cardId !== id));
  const added: Insertable<Tables['liability']>[] = [];
  for (const card of cards) {
    const columns = {
      linkId: link.id,
      cardId: card.id,
      // Somebody may have linked this account to another card's bills.
      accountId: known.some(({ accountId }) => accountId === card.id) ? null : card.id,
    };
    const formerCard = await describeCard(scope, card);
    const returning = known.find((liability) => liability.cardId === null && liability.formerCard === formerCard);
    if (returning) await db.updateTable('liability').set(columns).where('id', '=', returning.id).execute();
    else added.push({ ...columns, id: newId(), createdAt: scope.now().toISOString() });
  }
  await insertMany(db, 'liability', added);

  const open = await db
    .selectFrom('liability')
    .innerJoin('account as card', 'card.id', 'cardId')
    .select(['liability.id', 'card.id as cardId'])
    .where('linkId', '=', link.id)
    .where('closedOn', 'is', null)
    .execute();
  for (const { id, cardId } of open) await issueStatements(scope, id, cardId);
  const ids = added.map(({ id }) => id);
  if (ids.length > 0) for (const feature of scope.features) await feature.onBillsReported?.(scope, ids);
}
