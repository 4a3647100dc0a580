/*
 * Serves the page that an advisor reads through a mailed link. `findHousehold` turns the token in
 * the address into a grant and builds a scope from it, and everything shown afterwards is read
 * through that scope. `showHousehold` then gathers accounts, balances, net worth and recent
 * transactions and renders them as cards. Without a valid grant it stops before any household data
 * is loaded.
 */
import { isHidden, listAccounts, type Account } from '../accounts/accounts.ts';
import { readAggregateSnapshots, readBalanceCents } from '../accounts/netWorth.ts';
import { loadCategory } from '../categories/categories.ts';
import { createScope, type Scope, type Visit } from '../frame/context.ts';
import { formatCents, toCents } from '../frame/money.ts';
import { markup, page } from '../frame/page.ts';
import type { RestRequest } from '../frame/rest.ts';
import { hashToken } from '../frame/secrets.ts';
import { readHousehold } from '../household/members.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { listTransactions, type Transaction } from '../transactions/transactions.ts';

const MAX_TRANSACTIONS = 50;

/**
 * Formats in UTC because a date without a time is parsed as midnight UTC; a time zone to the west
 * would show the day before.
 */
const dayFormat = new Intl.DateTimeFormat('en-US', {
  month: 'short',
  day: 'numeric',
  year: 'numeric',
  timeZone: 'UTC',
});
const formatDay = (stamp: string) => dayFormat.format(new Date(stamp));

/** What the link of an access grant opens, for as long as the grant holds. */
async function findHousehold(visit: Visit, { params }: RestRequest) {
  // Searches across households, since only the grant tells which one is meant. The token is looked
  // up by its hash, and a blocked household gives no row.
  const grant = await visit.unscopedDb
    .selectFrom('accessGrant')
    .innerJoin('user', 'user.id', 'accessGrant.userGivingAccessId')
    .innerJoin('household', 'household.id', 'accessGrant.householdId')
    .select(['accessGrant.householdId', 'userGivingAccessId as userId', 'accessGrant.expiresAt', 'user.timezone'])
    .where('tokenHash', '=', hashToken(params.token ?? ''))
    .where('household.isBlocked', '=', false)
    .executeTakeFirst();
  if (!grant) return undefined;
  const { services, unscopedDb } = visit;
  // The clock can differ by household, so expiry is checked after the query, once the household is
  // known.
  const now = () => services.controls.now({ householdId: grant.householdId });
  // The grant row supplies the household, the user who gave access and that user's time zone.
  const scope = createScope({ services, unscopedDb, now }, grant);
  // The stamps are compared as text, which follows time only while both have the same ISO form in
  // UTC. At the very moment of expiry the grant no longer holds.
  return grant.expiresAt > now().toISOString() ? { scope, expiresAt: grant.expiresAt } : undefined;
}

async function showTransaction(scope: Scope, { date, cents, merchantId, categoryId }: Transaction) {
  const [merchant, category] = await Promise.all([loadMerchant(scope, merchantId), loadCategory(scope, categoryId)]);
  return markup`<tr>
    <td>${formatDay(date)}</td>
    <td><strong>${merchant?.name}</strong><br>${category?.name}</td>
    <td class="figure">${formatCents(cents)}</td>
  </tr>`;
}

const showAccount = ({ name, mask }: Account, cents: number) => markup`<tr>
  <td><strong>${name}</strong>${mask ? ` (...${mask})` : ''}</td>
  <td class="figure">${formatCents(cents)}</td>
</tr>`;

/** A plain page to read: it has no sign-in, and nothing on it can be changed. */
export async function showHousehold(visit: Visit, request: RestRequest) {
  const known = await findHousehold(visit, request);
  // Unknown, revoked and expired links and blocked households all get this same answer, so the
  // page doesn't tell which it was.
  if (!known) {
    const advice = markup`<p>It has expired or was taken back. Ask the household for a new one.</p>`;
    return page('This link no longer works', advice, { status: 410 });
  }
  const { scope, expiresAt } = known;
  const accounts = (await listAccounts(scope)).filter((account) => !isHidden(account));
  // Stays in the order of `accounts`, because the table below pairs the two by index.
  const balances = await Promise.all(accounts.map((account) => readBalanceCents(scope, account)));
  // As the app tells it: an account that is only hidden from the list counts too.
  const netWorth = (await readAggregateSnapshots(scope, { startDate: scope.today() })).at(-1)?.balance ?? 0;
  const transactions = await listTransactions(scope, undefined, { limit: MAX_TRANSACTIONS });
  const { name } = await readHousehold(scope);
  // Net worth comes in dollars and is turned into cents for `formatCents`, whereas account
  // balances are in cents already.
  return page(
    name ?? 'Household',
    [
      markup`<p>You can read this page until ${formatDay(expiresAt)}. Keep its address to yourself.</p>
        <article><h2>Net worth</h2><p class="total">${formatCents(toCents(netWorth))}</p></article>`,
      markup`<article><h2>Accounts</h2><table>${accounts.map((account, index) => showAccount(account, balances[index] ?? 0))}</table></article>`,
      markup`<article><h2>Latest transactions</h2><table>${await Promise.all(
        transactions.map((transaction) => showTransaction(scope, transaction)),
      )}</table></article>`,
    ],
    { layout: 'cards' },
  );
}
