/*
 * Lets an account follow the estimate of a home or a vehicle. New synced accounts begin as manual
 * ones and then go through followValue, as does an existing manual property that is handed over,
 * so the checks and the switch are in one place. From then on a job reads the provider and the id
 * from the account and writes a value for each month that has begun. The job finds where it left
 * off by balanceUpdatedAt, which is therefore marked once the balances are written.
 */
import { requireAccount, type Account } from '../accounts/accounts.ts';
import { markBalanceUpdated, rewriteBalances } from '../accounts/balances.ts';
import { createManualAccount } from '../accounts/editing.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, shiftDay } from '../frame/dates.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { fromCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  CreateSyncedRealEstateAccountInput,
  CreateSyncedVehicleAccountInput,
  UpdateAccountMutationInput,
} from '../generated/resolvers.ts';
import { propertyCents, vehicleCents } from './madeUpValues.ts';

/** What values an account of a type: by the name that the account's `dataProvider` has. */
const VALUERS = {
  zillow: { type: 'real_estate', centsOn: propertyCents },
  vin_audit: { type: 'vehicle', centsOn: vehicleCents },
};

/**
 * The query in updateValues names the providers again, so a new valuer has to be added there too.
 */
type Valuer = keyof typeof VALUERS;

async function followValue(scope: Scope, account: Account, dataProvider: Valuer, dataProviderAccountId: string) {
  const { type, centsOn } = VALUERS[dataProvider];
  // An account that already follows a value is no longer manual, so it can't be switched to
  // another id here.
  if (!account.isManual || account.type !== type) throw new Refusal("This account can't follow that value.");
  // Comes before the first write, so that an unknown id is refused while the account is still
  // unchanged.
  const cents = centsOn(dataProviderAccountId, scope.today());
  await rewriteBalances(scope, account.id, scope.today(), () => cents);
  await markBalanceUpdated(scope, account.id);
  await scope.db
    .updateTable('account')
    .set({ isManual: false, dataProvider, dataProviderAccountId })
    .where('id', '=', account.id)
    .execute();
  // Read again, because the account passed in still has the fields from before the update.
  return requireAccount(scope, account.id);
}

export async function createRealEstateAccount(scope: Scope, input: CreateSyncedRealEstateAccountInput) {
  const { zpid, name, subtype, heldSince, includeInNetWorth } = input;
  // Worked out before the account is made, so that an unknown or missing zpid is refused and
  // leaves no manual account behind.
  const currentBalance = fromCents(propertyCents(zpid ?? '', scope.today()));
  const account = await createManualAccount(scope, {
    type: 'real_estate',
    name: name ?? '',
    subtype,
    heldSince,
    includeInNetWorth,
    currentBalance,
  });
  return followValue(scope, account, 'zillow', zpid ?? '');
}

export async function createVehicleAccount(
  scope: Scope,
  { vin, name, subtype, heldSince }: CreateSyncedVehicleAccountInput,
) {
  // As with a home, a VIN that fails its check is refused before an account exists.
  const currentBalance = fromCents(vehicleCents(vin ?? '', scope.today()));
  const account = await createManualAccount(scope, {
    type: 'vehicle',
    name: name ?? '',
    subtype,
    heldSince,
    currentBalance,
  });
  return followValue(scope, account, 'vin_audit', vin ?? '');
}

/** Hands a manual property over to its estimate. There is no way back. */
export async function onAccountUpdated(scope: Scope, accountId: string, input: UpdateAccountMutationInput) {
  // An ordinary edit of an account ends here.
  if (!input.synced || !input.dataProvider) return;
  // This refuses vin_audit as well: a vehicle follows its value only if it was created that way.
  if (input.dataProvider !== 'zillow') throw new Refusal("This account can't follow that value.");
  await followValue(scope, await requireAccount(scope, accountId), 'zillow', input.dataProviderAccountId ?? '');
}

/** Gives each account the value of every month that has begun since its last one. */
async function updateValues(scope: JobScope) {
  const accounts = await scope.db
    .selectFrom('account')
    .selectAll()
    .where('dataProvider', 'in', ['zillow', 'vin_audit'])
    .where('closedOn', 'is', null)
    .where('deletedAt', 'is', null)
    .execute();
  const today = scope.today();
  for (const { id, dataProvider, dataProviderAccountId, balanceUpdatedAt } of accounts) {
    const { centsOn } = VALUERS[dataProvider as Valuer];
    // Counting starts from the month of the last update: after 10 March, the first month to value
    // is 1 April. On 2 May the loop then writes 1 April and 1 May.
    const lastMonth = startOfMonth(scope.dayOf(balanceUpdatedAt));
    let month = shiftDay(lastMonth, { months: 1 });
    // Leaves the account untouched, its update time included, until a new month begins.
    if (month > today) continue;
    for (; month <= today; month = shiftDay(month, { months: 1 })) {
      const cents = centsOn(dataProviderAccountId ?? '', month);
      await rewriteBalances(scope, id, month, () => cents);
    }
    await markBalanceUpdated(scope, id);
  }
}

export const valueMonthly = defineJob({
  name: 'linkedValues.valueMonthly',
  everyMs: DAY_MS,
  // Runs daily so that a new month is noticed soon; a run with no new month changes no account.
  run: ({ transact }) => transact(updateValues),
});
