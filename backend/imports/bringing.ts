import { once } from 'es-toolkit';
import { MAX_NOTES_LENGTH } from '../../common/rules/limits.ts';
import { toNameKey } from '../../common/rules/names.ts';
import { isHistory } from '../../common/rules/statements/nameList.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import { hideUntilFilled, isBeingFilled, loadAccount, showFilled, type Account } from '../accounts/accounts.ts';
import { dayInBalance } from '../accounts/manualBalances.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { refreshStatistics } from '../frame/database.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import type { JobScope } from '../frame/jobs.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import { findOrAddMerchant, keepOtherNames, listMerchantsByName, toGivenMerchant } from '../merchants/merchants.ts';
import { addToArrival, beginArrival, endArrival, pairArrival, readArrival } from '../transactions/arrivals.ts';
import { choiceOfDay, chooseCategory, followChoice } from '../transactions/chosenCategories.ts';
import { isTrade } from '../transactions/kinds.ts';
import { createSorter, nameOf } from '../transactions/sorting.ts';
import { findUnknownPast, type IsUnknown, type NewTransaction } from '../transactions/writes.ts';
import { noteBalances, readTypedBalances } from './balances.ts';
import { createLookUps, makeChosen, makeFormer } from './choices.ts';
import { readHints, toStatementKey } from './hints.ts';
import { changeImport, requireImport } from './imports.ts';
import { readKnownRows } from './knownRows.ts';
import { hideMadeMerchants, noteMerchants, showMerchants } from './madeMerchants.ts';
import { listMadeAccounts, noteMade } from './made.ts';
import { learnMeanings } from './meanings.ts';
import { markReferences, type MarkEntry } from './references.ts';
import { sortKnown } from './sortingKnown.ts';
import { inSteps, isAmongLines, selectNew } from './steps.ts';
import { nameTypedAhead } from './typedAhead.ts';
import type { WholeEntry } from './upload.ts';

/**
 * Makes the new categories, tags and businesses, and the accounts, which stay out of sight as well. From here on, the
 * file comes in.
 */
export async function prepare(scope: Scope, importId: string) {
  const file = await requireImport(scope, importId);
  const made = await noteMade(scope, importId, async () => {
    const chosen = await makeChosen(scope, file);
    if (file.isOwn) await makeFormer(scope, chosen, file.names);
    return chosen;
  });
  await hideUntilFilled(scope, await listMadeAccounts(scope, importId));
  const moved = await readTypedBalances(scope, made.movedIds);
  await changeImport(scope, importId, { choices: JSON.stringify({ ...made, moved }), status: 'importing' });
}

/** Finds or makes the merchants of these entries. */
async function readMerchants(scope: Scope, entries: readonly Entry[], isOwn: boolean, mark: MarkEntry) {
  const toName = (entry: Entry) => nameOf(mark(entry), isOwn);
  const names = [...new Set(entries.map(toName))];
  const own = await listMerchantsByName(scope, names.map(toNameKey));
  const merchants = new Map<string, Pick<NewTransaction, 'merchantId' | 'givenNameKey'>>();
  for (const name of names) {
    const nameKey = toNameKey(name);
    const known = own.get(nameKey);
    if (known?.nameKey === nameKey) merchants.set(name, { merchantId: known.id, givenNameKey: null });
    else if (isOwn) {
      merchants.set(name, { merchantId: await findOrAddMerchant(scope, name, 'merchant'), givenNameKey: null });
    } else if (known) merchants.set(name, { merchantId: known.id, givenNameKey: nameKey });
    else merchants.set(name, await toGivenMerchant(scope, name));
  }
  return (entry: Entry) => found(merchants.get(toName(entry)), 'merchant');
}

/** Loads an account that is to get rows, and refuses one that somebody has deleted meanwhile. */
async function requireOpen(scope: Scope, id: string) {
  const account = await loadAccount(scope, id);
  return found(account && (!account.deletedAt || isBeingFilled(account)) ? account : null, 'account');
}

/** Puts the rows of these lines among the household's transactions, where nobody sees them yet. */
async function bringSome(
  scope: Scope,
  importId: string,
  lines: readonly number[],
  hints: Awaited<ReturnType<typeof readHints>>,
  sorter: ReturnType<typeof createSorter>,
  isUnknown: IsUnknown,
) {
  const { mark } = hints;
  const file = await requireImport(scope, importId);
  const { choices, names, isOwn, doneCount } = file;
  const rows = await selectNew(scope, importId)
    .where(isAmongLines(lines))
    .select(['accountName', 'transactionId', (eb) => eb.ref('entry').$notNull().as('entry')])
    // A restart may have come after a step of which nobody heard.
    .where('entry', 'is not', null)
    .execute();
  const fresh = rows.map(({ accountName, transactionId, entry }) => ({
    id: transactionId,
    accountId: choices.accounts[accountName] as string,
    entry: JSON.parse(entry) as WholeEntry,
  }));
  if (fresh.length === 0) return;
  const all = fresh.flatMap(({ entry }) => [entry, ...(entry.parts ?? [])]);
  const merchantOf = await readMerchants(scope, all, isOwn, mark);
  const merchantIds = [...new Set(all.map((entry) => merchantOf(entry).merchantId))];
  await noteMerchants(scope, file, merchantIds);
  const isSorted = isOwn || isHistory(names);
  if (isSorted) {
    const texts = all.map((entry) => ({
      nameKey: toStatementKey(mark(entry)),
      merchantId: merchantOf(entry).merchantId,
    }));
    await keepOtherNames(
      scope,
      texts.filter(({ nameKey }) => nameKey && !hints.isShared(nameKey)),
      importId,
    );
  }
  const { businessIdOf, categoryIdOf, tagIdsOf, isCategory } = await createLookUps(scope, choices);
  const idOf = await readSystemCategoryIds(scope);
  const sort = sorter(scope, idOf, isCategory);
  const accounts = new Map<string, Account>();
  for (const { accountId } of fresh) {
    if (!accounts.has(accountId)) accounts.set(accountId, await requireOpen(scope, accountId));
  }
  const tags: { transactionId: string; tagId: string }[] = [];

  /** In a file of this app, what names no business is the household's own. */
  function toBusiness({ business }: Entry, account: Account) {
    const named = business ? businessIdOf(business) : isOwn && business === '' ? null : undefined;
    const businessEntityId = named === undefined ? account.businessEntityId : named;
    const isOther = businessEntityId !== account.businessEntityId;
    return { businessEntityId, businessEntityOverriddenAt: isOther ? scope.now().toISOString() : null };
  }

  /** The day from which a row is in its account's balance. What a file of this app says to move none never will. */
  function toMove({ date, inBalanceFrom = date }: Entry, account: Account) {
    if (inBalanceFrom === null) return { inBalanceFrom, toldBefore: 0 };
    const typed = choices.moved[account.id];
    return {
      inBalanceFrom: dayInBalance(scope, account, inBalanceFrom),
      toldBefore: typed?.day === inBalanceFrom ? typed.number : null,
    };
  }

  async function toTransaction(id: string, accountId: string, entry: Entry): Promise<NewTransaction> {
    const account = found(accounts.get(accountId), 'account');
    const merchant = merchantOf(entry);
    const namedId = categoryIdOf(entry);
    const isTraded = isTrade(entry, account);
    async function findCategory() {
      if (isTraded || hints.transfers.has(entry))
        return followChoice({ categoryId: idOf('transfer'), isChosen: false });
      if (namedId && isSorted) return chooseCategory(scope, namedId, { chosenAt: choiceOfDay(entry.date) });
      return followChoice(await sort({ entry: mark(entry), account, merchantId: merchant.merchantId, namedId }));
    }
    for (const tagId of tagIdsOf(entry)) tags.push({ transactionId: id, tagId });
    return {
      id,
      accountId,
      date: entry.date,
      cents: entry.cents,
      ...merchant,
      ...(await findCategory()),
      statement: entry.statement || (isOwn ? null : entry.merchant),
      notes: cutText(entry.notes, MAX_NOTES_LENGTH) || null,
      isManual: isOwn && !entry.statement,
      hideFromReports: entry.isHidden ?? false,
      needsReview: entry.needsReview,
      isTrade: isTraded,
      ownerUserId: account.ownerUserId,
      ...toBusiness(entry, account),
      ...toMove(entry, account),
      hasSplits: false,
      parentId: null,
      splitPosition: null,
    };
  }

  const [wholes, parts]: [NewTransaction[], NewTransaction[]] = [[], []];
  for (const { id, accountId, entry } of fresh) {
    wholes.push({ ...(await toTransaction(id, accountId, entry)), hasSplits: entry.parts !== undefined });
    for (const [splitPosition, part] of (entry.parts ?? []).entries()) {
      const row = await toTransaction(newId(), accountId, part);
      parts.push({ ...row, parentId: id, splitPosition, inBalanceFrom: null, toldBefore: null });
    }
  }
  await addToArrival(scope, [...wholes, ...parts], importId, isUnknown);
  await hideMadeMerchants(scope, importId, merchantIds);
  await inBatches(tags, (batch) =>
    scope.db
      .insertInto('transactionTag')
      .values(batch)
      // A rule may have been quicker.
      .onConflict((conflict) => conflict.doNothing())
      .execute(),
  );
  await scope.db
    .updateTable('fileImportRow')
    .set({ entry: null })
    .where('importId', '=', importId)
    .where(isAmongLines(lines))
    .execute();
  await changeImport(scope, importId, { doneCount: doneCount + fresh.length });
}

/** Brings what is new in a file into the household, or what is left of it. All of it comes into sight at one moment. */
export async function bring(transact: Transact<JobScope>, importId: string) {
  const { choices, isOwn, accountIds, isUnknown } = await transact(async (scope) => {
    await beginArrival(scope, importId);
    const { choices, isOwn } = await requireImport(scope, importId);
    const accountIds = Object.values(choices.accounts).filter((choice) => typeof choice === 'string');
    return { choices, isOwn, accountIds, isUnknown: await findUnknownPast(scope, accountIds) };
  });
  const known = isOwn ? [] : await readKnownRows(transact, { importId });
  const mark: MarkEntry = isOwn ? (entry) => entry : await markReferences(transact, importId, accountIds, known);
  const alike = await learnMeanings(transact, importId, known, mark);
  const hints = await readHints(transact, importId, mark);
  const sorter = createSorter(hints.purchases, alike);
  const accountNames = Object.keys(choices.accounts).filter((name) => choices.accounts[name] !== null);
  // On a new server, SQLite would read all that has come so far for each of the following steps.
  const measureOnce = once(refreshStatistics);
  await inSteps(
    transact,
    (scope) => selectNew(scope, importId).where('entry', 'is not', null).where(isAmong('accountName', accountNames)),
    async (scope, lines) => {
      await bringSome(scope, importId, lines, hints, sorter, isUnknown);
      await measureOnce(scope.unscopedDb);
    },
  );
  await pairArrival(transact, importId);
  await sortKnown(transact, importId);
  await transact((scope) => nameTypedAhead(scope, known, mark));
  const arrival = await transact((scope) => readArrival(scope, importId));
  await transact(async (scope) => {
    await showFilled(scope, await listMadeAccounts(scope, importId));
    await showMerchants(scope, importId);
    const updateAll = await noteBalances(scope, importId);
    await endArrival(scope, importId, arrival);
    await updateAll();
    await changeImport(scope, importId, { status: 'imported' });
  });
}
