/*
 * Reads and changes the financial answers of a member, which are kept as JSON in the user's row,
 * while the birthday has a column of its own. An update finds the member, checks the right to
 * write, then the values, and only then merges them into what is stored. The answer is built from
 * the row the update returns.
 */
import type { Scope } from '../frame/context.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { UpdateUserFinancialProfileInput, UserFinancialProfile } from '../generated/resolvers.ts';
import { checkBirthday, loadUser, requireOwner } from './members.ts';
import { mergeStored } from './preferences.ts';

const MAX_COUNT = { grossAnnualIncome: 1_000_000_000, numberOfDependents: 100 };

type Values = Omit<UserFinancialProfile, '__typename' | 'id' | 'userId' | 'birthday'>;

/**
 * Spread first in `toFinancialProfile`, so a field that was never stored or was cleared reads as
 * null instead of being absent.
 */
const NOT_FILLED: Values = {
  grossAnnualIncome: null,
  employmentStatus: null,
  taxFilingStatus: null,
  relationshipToOwner: null,
  numberOfDependents: null,
};

/** A member's `UserFinancialProfile`, which takes the member's id. */
export const toFinancialProfile = ({ id, birthday, financialProfile }: Row<'user'>) => ({
  ...NOT_FILLED,
  ...financialProfile,
  id,
  userId: id,
  birthday,
});

function checkValues(scope: Scope, input: UpdateUserFinancialProfileInput) {
  checkBirthday(scope, input.birthday);
  for (const field of ['grossAnnualIncome', 'numberOfDependents'] as const) {
    // Absent and null count as 0 and so pass. Both bounds are allowed themselves: 100 dependents
    // fit, 101 don't.
    const count = input[field] ?? 0;
    if (count < 0 || count > MAX_COUNT[field]) throw new Refusal('Please enter a number that fits.', { field });
  }
}

/** Everybody fills in their own profile; the owner fills in anybody's. Absent keeps a value, null clears it. */
export async function updateFinancialProfile(scope: Scope, input: UpdateUserFinancialProfileInput) {
  const { userId, birthday, ...values } = input;
  const member = found(await loadUser(scope, userId ?? scope.userId), 'member');
  if (member.id !== scope.userId) await requireOwner(scope);
  checkValues(scope, input);
  // An absent birthday is undefined, which Kysely leaves out of the update. The other values are
  // merged: a stored income of 0 and a new `numberOfDependents` of 2 give a JSON text with both.
  const updated = await scope.db
    .updateTable('user')
    .set({ birthday, financialProfile: mergeStored(member.financialProfile, values) })
    .where('id', '=', member.id)
    .returningAll()
    .executeTakeFirstOrThrow();
  return toFinancialProfile(updated);
}
