import type { Updateable } from 'kysely';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import type { Scope } from '../frame/context.ts';
import { getLatestToday } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { changedText, hasChanges, requiredText } from '../frame/input.ts';
import { toCents } from '../frame/money.ts';
import { moveReferences } from '../frame/references.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Tables } from '../frame/tables.ts';
import type { CreateManualAccountMutationInput, UpdateAccountMutationInput } from '../generated/resolvers.ts';
import { claimImage, deleteImage } from '../images/images.ts';
import { INVESTMENT_TYPE, typeColumns } from './accountTypes.ts';
import { listAccounts, loadAccount, requireAccount, requireRoomForAccount, type Account } from './accounts.ts';
import {
  lastDayOf,
  loadHistory,
  markBalanceUpdated,
  notAfterToday,
  replaceTold,
  saveBalances,
  tellOfChange,
  tellOfComingOrGoing,
  updateBalances,
} from './balances.ts';
import { daysBetween, toDayNumber } from './days.ts';
import { hasManualBalance } from './manualBalances.ts';
import { asDisplayed, readBalanceCents } from './netWorth.ts';

const MAX_NAME_LENGTH = 100;

/** The one provider that leaves the account's figures to the household: it brings statements as files. */
const APPLE_CARD = 'apple_card';

type Changes = Updateable<Tables['account']>;
type OptionalNumber = number | null | undefined;

export const canInvertBalance = (account: Account) =>
  account.credentialId !== null && account.trackingMethod !== 'holdings';

export const canUseAvailableBalance = (account: Account) => !account.isManual && account.type === 'depository';

function optionalCents(amount: OptionalNumber, field: string) {
  if (amount === undefined || amount === null) return amount;
  if (amount < 0) throw new Refusal("This amount can't be negative.", { field });
  return toCents(amount, field);
}

function optionalRate(percent: OptionalNumber, field: string) {
  if (percent && (percent < 0 || percent > 100)) throw new Refusal('Please enter a rate from 0 to 100.', { field });
  return percent;
}

/** The balance that an input names, negative where it is owed. */
function givenCents(
  account: Pick<Account, 'isAsset'>,
  { displayBalance, currentBalance }: { displayBalance?: OptionalNumber; currentBalance?: OptionalNumber },
) {
  if (typeof displayBalance === 'number') return asDisplayed(account, toCents(displayBalance, 'displayBalance'));
  return typeof currentBalance === 'number' ? toCents(currentBalance, 'currentBalance') : undefined;
}

const toDayHeld = (scope: Scope, day: string) => (day < SINCE_EVER ? SINCE_EVER : notAfterToday(scope, day));

/** The first day of an account as a member chose it; null if it has always been there. */
const chooseHeldSince = (scope: Scope, day: string | null | undefined) =>
  day === undefined ? {} : { heldSince: toDayHeld(scope, day ?? SINCE_EVER), isHeldSinceChosen: true };

async function change(scope: Scope, id: string, changes: Changes) {
  if (hasChanges(changes)) await scope.db.updateTable('account').set(changes).where('id', '=', id).execute();
}

/** Takes the balance that a member says. An account that begins with nothing says nothing by that. */
async function setBalance(scope: Scope, accountId: string, cents: number) {
  const history = await loadHistory(scope, accountId);
  if (!history && cents === 0) return updateBalances(scope, accountId);
  const today = toDayNumber(scope.today());
  // For a member in the east, it may be tomorrow already.
  const days = daysBetween(today, Math.max(today, history ? lastDayOf(history) : today));
  await saveBalances(scope, accountId, 'member', { firstDay: today, dailyCents: days.map(() => cents) });
}

export async function createManualAccount(
  scope: Scope,
  input: CreateManualAccountMutationInput,
  trackingMethod: 'balances' | 'holdings' = 'balances',
) {
  await requireRoomForAccount(scope);
  const createdAt = scope.now().toISOString();
  const last = (await listAccounts(scope, { includeDeleted: true })).at(-1);
  const account = await scope.db
    .insertInto('account')
    .values({
      ...typeColumns(input.type, input.subtype),
      id: newId(),
      name: requiredText(input.name, 'name', MAX_NAME_LENGTH),
      isManual: true,
      dataProvider: input.dataProvider === APPLE_CARD ? APPLE_CARD : null,
      trackingMethod: input.type === INVESTMENT_TYPE ? trackingMethod : null,
      includeInNetWorth: input.includeInNetWorth ?? true,
      ownerUserId: input.ownerUserId,
      heldSince: input.heldSince && toDayHeld(scope, input.heldSince),
      // Who enters an account without a day may not know that there is one to find.
      isHeldSinceChosen: (input.heldSince ?? SINCE_EVER) > SINCE_EVER,
      order: (last?.order ?? -1) + 1,
      balanceUpdatedAt: createdAt,
      createdAt,
    })
    .returningAll()
    .executeTakeFirstOrThrow();
  await setBalance(scope, account.id, givenCents(account, input) ?? 0);
  await tellOfComingOrGoing(scope);
  return account;
}

/** An account that changes sides goes on showing the same figures: what was owned is now owed. */
async function changeType(scope: Scope, account: Account, input: UpdateAccountMutationInput) {
  const type = input.type ?? account.type;
  const columns = typeColumns(type, input.subtype ?? (type === account.type ? account.subtype : null));
  if (account.trackingMethod === 'holdings' && type !== INVESTMENT_TYPE) {
    throw new Refusal('An account that is tracked by its holdings must stay an investment account.', {
      field: 'subtype',
    });
  }
  const trackingMethod = type === INVESTMENT_TYPE ? (account.trackingMethod ?? 'balances') : null;
  await change(scope, account.id, { ...columns, trackingMethod });
  if (columns.isAsset !== account.isAsset) {
    const { firstDay, dailyCents } = found(await loadHistory(scope, account.id), 'account');
    await replaceTold(scope, account.id, { firstDay, dailyCents: dailyCents.map((cents) => -cents) });
  }
  return requireAccount(scope, account.id);
}

/**
 * A form sends back the balance that it was shown, which is zero for a closed account, so only another figure is a
 * change. A balance that comes from a provider or from holdings is never set by hand.
 */
async function changeBalance(scope: Scope, account: Account, input: UpdateAccountMutationInput) {
  const cents = givenCents(account, input);
  if (cents === undefined || !hasManualBalance(account)) return;
  if (cents === (await readBalanceCents(scope, account))) return;
  await setBalance(scope, account.id, cents);
  await markBalanceUpdated(scope, account.id);
}

async function tellOfReassignment(scope: Scope, account: Account, input: UpdateAccountMutationInput) {
  const changes = {
    ownerUserId: input.ownerUserId === account.ownerUserId ? undefined : input.ownerUserId,
    businessEntityId: input.businessEntityId === account.businessEntityId ? undefined : input.businessEntityId,
  };
  if (!hasChanges(changes)) return;
  for (const feature of scope.features) await feature.onAccountReassigned?.(scope, account.id, changes);
}

/** Whether the account's transactions, all that it has, are to count for something else. */
const countsOtherwise = (account: Account, changes: Changes) =>
  (['hideTransactionsFromReports', 'businessEntityId'] as const).some(
    (name) => changes[name] !== undefined && changes[name] !== account[name],
  );

/** Tells the other features that an account's transactions are about to go, or to count for something else. */
async function tellOfClearing(scope: Scope, id: string) {
  for (const feature of scope.features) await feature.beforeAccountCleared?.(scope, id);
}

export async function updateAccount(scope: Scope, input: UpdateAccountMutationInput) {
  if (input.deactivatedAt && input.deactivatedAt > getLatestToday(scope)) {
    throw new Refusal("An account can't be closed on a day in the future.", { field: 'deactivatedAt' });
  }
  const account = await changeType(scope, await requireAccount(scope, input.id), input);
  await changeBalance(scope, account, input);
  const changes = {
    name: changedText(input.name, 'name', MAX_NAME_LENGTH),
    closedOn: input.deactivatedAt,
    isStillOpen: (account.dataProviderDeactivatedAt !== null && input.isStillOpen) || undefined,
    ownerUserId: input.ownerUserId,
    businessEntityId: input.businessEntityId,
    includeInNetWorth: input.includeInNetWorth ?? undefined,
    hideFromList: input.hideFromList ?? undefined,
    hideInBudget: input.hideInBudget ?? undefined,
    hideTransactionsFromReports: input.hideTransactionsFromReports ?? undefined,
    excludeFromDebtPaydown: input.excludeFromDebtPaydown ?? undefined,
    invertSyncedBalance: canInvertBalance(account) && (input.invertSyncedBalance ?? undefined),
    useAvailableBalance: canUseAvailableBalance(account) && (input.useAvailableBalance ?? undefined),
    limitCents: optionalCents(input.limit, 'limit'),
    minimumPaymentCents: optionalCents(input.minimumPayment, 'minimumPayment'),
    plannedPaymentCents: optionalCents(input.plannedPayment, 'plannedPayment'),
    apr: optionalRate(input.apr, 'apr'),
    interestRate: optionalRate(input.interestRate, 'interestRate'),
    growthRate: optionalRate(input.growthRate, 'growthRate'),
    ...chooseHeldSince(scope, input.heldSince),
  };
  if (countsOtherwise(account, changes)) await tellOfClearing(scope, account.id);
  await change(scope, account.id, changes);
  if (input.heldSince !== undefined) await updateBalances(scope, account.id);
  const { heldSince, deactivatedAt, isStillOpen, displayBalance, includeInNetWorth } = input;
  if ([heldSince, deactivatedAt, isStillOpen, displayBalance, includeInNetWorth].some((each) => each !== undefined)) {
    await tellOfComingOrGoing(scope);
  }
  await tellOfChange(scope, account.id);
  await tellOfReassignment(scope, account, input);
  for (const feature of scope.features) await feature.onAccountUpdated?.(scope, account.id, input, account);
  return requireAccount(scope, account.id);
}

/** Sets the logo to an upload, or removes it. */
export async function setLogo(scope: Scope, id: string, logoId: string | null) {
  const account = await requireAccount(scope, id);
  if (logoId !== null) await claimImage(scope, logoId);
  await change(scope, id, { logoId });
  if (account.logoId !== logoId) await deleteImage(scope, account.logoId);
  return { ...account, logoId };
}

/** Moves an account to a position among those of its type, counted from 0. The other types keep their places. */
export async function moveAccount(scope: Scope, id: string, position: number) {
  const account = await requireAccount(scope, id);
  const siblings = await listAccounts(scope, { accountType: account.type });
  const moved = siblings.filter((sibling) => sibling.id !== id).toSpliced(Math.max(0, position), 0, account);
  for (const [index, sibling] of moved.entries()) await change(scope, sibling.id, { order: siblings[index]?.order });
  return requireAccount(scope, id);
}

/** The account keeps its history, transactions and holdings, out of sight, so that it can be restored. */
export async function deleteAccount(scope: Scope, id: string) {
  await requireAccount(scope, id);
  for (const feature of scope.features) await feature.beforeAccountDeleted?.(scope, id);
  await tellOfClearing(scope, id);
  await moveReferences(scope, 'account', id);
  await change(scope, id, { deletedAt: scope.now().toISOString() });
  await tellOfComingOrGoing(scope);
}

export async function restoreAccount(scope: Scope, id: string) {
  found(await loadAccount(scope, id), 'account');
  await change(scope, id, { deletedAt: null });
  for (const feature of scope.features) await feature.onAccountRestored?.(scope, id);
  await tellOfComingOrGoing(scope);
}
