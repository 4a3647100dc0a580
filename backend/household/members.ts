/*
 * Reads and updates the rows of the household and its members, and holds the checks that profile
 * code shares: owner only, and a plausible birthday. Updates check all their input before they
 * write, then read the row again and return it. In the input, undefined leaves a column as it is
 * and null clears it where that is allowed.
 */
import { IANAZone } from 'luxon';
import { COUNTRIES, EARLIEST_BIRTHDAY } from '../../common/rules/household.ts';
import type { Scope } from '../frame/context.ts';
import { changedText, hasChanges, optionalColor, optionalText } from '../frame/input.ts';
import { getLatestToday } from '../frame/dates.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { UpdateMeInput, UpdateMyHouseholdInput } from '../generated/resolvers.ts';

export const MAX_NAME_LENGTH = 100;

/** A member of the household as the schema's `User`; null for an absent id, which stands for "shared". */
export const loadUser = defineRowLoader(({ db }, ids) =>
  db.selectFrom('user').selectAll().where('id', 'in', ids).execute(),
);

/**
 * Names no household, so the limit to one has to come from the scope's `db`. With a plain
 * connection this would list everybody. The same holds for `readHousehold` and `updateHousehold`.
 */
export const listMembers = ({ db }: Scope) => db.selectFrom('user').selectAll().orderBy('id').execute();

export const readMe = ({ db, userId }: Scope) =>
  db.selectFrom('user').selectAll().where('id', '=', userId).executeTakeFirstOrThrow();

export const readHousehold = ({ db }: Scope) => db.selectFrom('household').selectAll().executeTakeFirstOrThrow();

/** Never empty, since the app draws an owner without a name as "Shared". */
export const displayNameOf = ({ displayName, name, email }: Row<'user'>) =>
  displayName ?? (name.replace(/\s.*/, '') || email.replace(/@.*/, ''));

/** Refuses everybody but the household's owner. */
export async function requireOwner(scope: Scope) {
  // The role is read from the database at each call, so a changed role counts at once.
  if ((await readMe(scope)).householdRole !== 'owner') throw new Refusal("Only the household's admin can do this.");
}

export function checkBirthday(scope: Scope, birthday: string | null | undefined) {
  // Dates are compared as text, which works because year, month and day stand in that order with
  // fixed widths. Today itself is refused, and null or an absent birthday passes.
  if (birthday && (birthday < EARLIEST_BIRTHDAY || birthday >= getLatestToday(scope))) {
    throw new Refusal('Please enter a birthday between 1920 and yesterday.', { field: 'birthday' });
  }
}

export async function updateMe(scope: Scope, input: UpdateMeInput) {
  const { timezone, birthday } = input;
  // Only a text is checked: null and undefined go on to the update.
  if (typeof timezone === 'string' && !IANAZone.isValidZone(timezone)) {
    throw new Refusal('This time zone is not known.', { field: 'timezone' });
  }
  checkBirthday(scope, birthday);
  const changes = {
    name: changedText(input.name, 'name', MAX_NAME_LENGTH),
    displayName: optionalText(input.displayName, 'displayName', MAX_NAME_LENGTH),
    avatarColor: optionalColor(input.avatarColor, 'avatarColor'),
    timezone,
    birthday,
  };
  // A call may have nothing to change, as when `applyProfileInput` passes on an absent birthday.
  // An UPDATE without columns wouldn't be valid SQL.
  if (hasChanges(changes)) await scope.db.updateTable('user').set(changes).where('id', '=', scope.userId).execute();
  return readMe(scope);
}

function optionalCountry(country: string | null | undefined) {
  // The country must equal a known one exactly, in case as well. Null passes and clears it.
  if (typeof country === 'string' && !COUNTRIES.some((known) => known === country)) {
    throw new Refusal('Please choose one of the countries.', { field: 'country' });
  }
  return country;
}

export async function updateHousehold(scope: Scope, input: UpdateMyHouseholdInput) {
  const changes = {
    name: optionalText(input.name, 'name', MAX_NAME_LENGTH),
    address: optionalText(input.address, 'address'),
    city: optionalText(input.city, 'city'),
    state: optionalText(input.state, 'state'),
    zipCode: optionalText(input.zipCode, 'zipCode', 20),
    country: optionalCountry(input.country),
  };
  if (hasChanges(changes)) await scope.db.updateTable('household').set(changes).execute();
  return readHousehold(scope);
}
