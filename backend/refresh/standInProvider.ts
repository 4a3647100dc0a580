import { centsOn, loadHistory } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { findInstitution } from '../institutions/institutions.ts';
import type { BankEntry } from '../transactions/sync.ts';
import {
  draftCardPayment,
  draftDay,
  isCard,
  isCardPaymentDay,
  lastDayOfStatement,
  listDays,
  owedByItsDays,
  type Life,
} from './standIn/bankDays.ts';
import { listStandInAccounts, type StandInAccount } from './standIn/standInAccounts.ts';

/** What a provider brings for an account: all that its institution has told since the last time. */
export interface News {
  entries: BankEntry[];
  /** How the balance has moved, which isn't always told by entries. */
  moves: Pick<BankEntry, 'date' | 'cents'>[];
}

/** Banks remember no more than that. */
const LONGEST_MEMORY = { years: -2 };

type OwedOn = (day: string) => number;

/**
 * A card's days since the household last heard of it. What is paid depends on what it owed: as the household knows that, or by
 * its days alone where it was only added later.
 */
async function followCard(scope: Scope, card: StandInAccount, days: string[]) {
  const history = await loadHistory(scope, card.accountId);
  const balances = new Map<string, number>();
  const owedOn: OwedOn = (date) => {
    const day = toDayNumber(date);
    if (!history || day < history.firstDay) return owedByItsDays(card, date);
    return -(balances.get(date) ?? centsOn(history, day));
  };
  let balance = -owedOn(card.toldUntil);
  const entries = days.flatMap((date) => {
    const paid = isCardPaymentDay(date) ? draftCardPayment(card, date, owedOn(lastDayOfStatement(date)), 'card') : [];
    const booked = [...draftDay(card, date), ...paid];
    for (const { cents } of booked) balance += cents;
    balances.set(date, balance);
    return booked;
  });
  return { entries, owedOn };
}

const daysSince = ({ toldUntil }: StandInAccount, today: string) => {
  const oldest = shiftDay(today, LONGEST_MEMORY);
  const next = shiftDay(toldUntil, { days: 1 });
  return listDays(next > oldest ? next : oldest, today);
};

/** The cards that are paid from a checking account, with what they owe. The household may not have added the card. */
async function listPaidCards(scope: Scope, payer: StandInAccount, known: StandInAccount[], today: string) {
  const follow = async (card: StandInAccount): Promise<{ card: Life; owedOn: OwedOn }> => ({
    card,
    owedOn: (await followCard(scope, card, daysSince(card, today))).owedOn,
  });
  if (payer.role === 'checking') {
    return Promise.all(known.filter((account) => account.role && isCard(account)).map(follow));
  }
  if (payer.role || payer.product !== 'checking') return [];
  const cards = known.filter((account) => !account.role && isCard(account));
  const own = cards.find(({ credentialId }) => credentialId === payer.credentialId);
  const card = own ?? cards.find(({ institutionId }) => institutionId === payer.institutionId);
  if (card) return [await follow(card)];
  if (!findInstitution(payer.institutionId)?.products.includes('creditCard')) return [];
  const unseen: Life = { ...payer, product: 'creditCard' };
  return [{ card: unseen, owedOn: (day: string) => owedByItsDays(unseen, day) }];
}

async function listBooked(scope: Scope, account: StandInAccount, known: StandInAccount[], days: string[]) {
  const today = days.at(-1) ?? '';
  if (isCard(account)) {
    const { entries } = await followCard(scope, account, days);
    return entries.map((entry) => ({ ...entry, isPending: entry.date === today }));
  }
  const cards = await listPaidCards(scope, account, known, today);
  return days.flatMap((date) => [
    ...draftDay(account, date),
    ...(isCardPaymentDay(date)
      ? cards.flatMap(({ card, owedOn }) => draftCardPayment(card, date, owedOn(lastDayOfStatement(date)), 'payer'))
      : []),
  ]);
}

/**
 * Stands in for the data providers. Each account goes on as it began: what its bank has to tell are the days since the last
 * time, and each day is the same however often it is asked.
 */
export async function askProvider(scope: Scope, accountId: string): Promise<News> {
  const today = scope.today();
  const known = await listStandInAccounts(scope);
  const account = known.find((candidate) => candidate.accountId === accountId);
  const days = account ? daysSince(account, today) : [];
  if (!account || days.length === 0) return { entries: [], moves: [] };

  await scope.db.updateTable('standInAccount').set({ toldUntil: today }).where('accountId', '=', accountId).execute();
  const booked = await listBooked(scope, account, known, days);
  return { entries: account.isItemized ? booked : [], moves: booked };
}
