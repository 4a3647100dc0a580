/*
 * Works out what each member wants to hear by laying stored rows over the defaults of the type
 * definitions, and writes members' changes back. Reads pass through `withDefaults`, so a missing
 * row, a null column or an absent amount takes its default at read time. `readSettings` serves
 * look-ups for many members, while the other exported functions act for `scope.userId`. Updates go
 * through `save`, and `updatePreference` then reads the result afresh.
 */
import type { Updateable } from 'kysely';
import { AMOUNT_REQUIRED_MESSAGE } from '../../common/rules/texts.ts';
import type { Scope } from '../frame/context.ts';
import { hasChanges } from '../frame/input.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row, Tables } from '../frame/tables.ts';
import type { NotificationPlatformEnum, UpdateNotificationPreferencesInput } from '../generated/resolvers.ts';
import { mergeStored } from '../household/preferences.ts';
import { definitionOf, isNotificationType, TYPE_NAMES, type NotificationType } from './types.ts';

/**
 * `satisfies` makes the compiler demand a column for each platform of the schema, so a new
 * platform can't be forgotten here.
 */
const CHANNELS = { in_app: 'inAppEnabled', email: 'emailEnabled', push: 'pushEnabled' } as const satisfies Record<
  NotificationPlatformEnum,
  string
>;

const MAX_AMOUNT = 1_000_000_000;

type Stored = Row<'notificationPreference'>;

/** What a member wants to hear of a type, and where. */
function withDefaults(type: NotificationType, stored?: Stored) {
  // `??` lets a stored false win over a default of true. Without a row, `AccountSyncIssues` has
  // email on, and `LargeTransactions` has it off with a `minimumAmount` of 500. Only amounts that
  // the definition names come through.
  const { startsWithEmail = false, amounts = {} } = definitionOf(type);
  return {
    inAppEnabled: stored?.inAppEnabled ?? true,
    emailEnabled: stored?.emailEnabled ?? startsWithEmail,
    pushEnabled: stored?.pushEnabled ?? true,
    /** In dollars. */
    amounts: Object.fromEntries(
      Object.entries(amounts).map(([name, amount]) => [name, stored?.amounts[name] ?? amount.default]),
    ),
  };
}

const selectStored = ({ db }: Scope) => db.selectFrom('notificationPreference').selectAll();

/** Gives the look-up of each member's settings for one type. */
export async function readSettings(scope: Scope, type: NotificationType) {
  // The query isn't narrowed to one user, so a caller can look up many recipients without asking
  // the database again.
  const rows = await selectStored(scope).where('type', '=', type).execute();
  return (userId: string) =>
    withDefaults(
      type,
      rows.find((row) => row.userId === userId),
    );
}

/** The member's own, as the schema's `NotificationPreference`. */
export async function listPreferences(scope: Scope) {
  const rows = await selectStored(scope).where('userId', '=', scope.userId).execute();
  return TYPE_NAMES.map((type) => {
    const { group, title, description, amounts: additionalPreferencesMeta = null } = definitionOf(type);
    const { amounts: additionalPreferences, ...channels } = withDefaults(
      type,
      rows.find((row) => row.type === type),
    );
    const { emailEnabled: EMAIL, pushEnabled: PUSH } = channels;
    const extras = { additionalPreferences, additionalPreferencesMeta };
    // The type's name doubles as the id, which `findPreference` and `updatePreference` count on.
    return { id: type, type, group, title, description, ...extras, ...channels, EMAIL, PUSH };
  });
}

export const findPreference = async (scope: Scope, id: string) =>
  (await listPreferences(scope)).find((preference) => preference.id === id) ?? null;

type Changes = Omit<Updateable<Tables['notificationPreference']>, 'householdId' | 'userId' | 'type'>;

async function save({ db, userId }: Scope, type: NotificationType, changes: Changes) {
  if (!hasChanges(changes)) return;
  // A first change inserts the row; a later one meets the key of user and type and sets just the
  // given columns. Kysely leaves out undefined ones, so the rest stay as stored.
  await db
    .insertInto('notificationPreference')
    .values({ ...changes, userId, type })
    .onConflict((conflict) => conflict.columns(['userId', 'type']).doUpdateSet(changes))
    .execute();
}

/** The JSON text of the amounts after a change. Null takes one back to its default. */
async function changeAmounts(scope: Scope, type: NotificationType, given: unknown) {
  const { amounts = {} } = definitionOf(type);
  // For `LargeTransactions`, 250 as `minimumAmount` passes, while -1, NaN or a name that the type
  // doesn't list is refused.
  const isKnown = ([name, amount]: [string, unknown]) =>
    Object.hasOwn(amounts, name) &&
    (amount === null || (typeof amount === 'number' && amount >= 0 && amount <= MAX_AMOUNT));
  // Arrays and plain values give undefined here, which the next line refuses just like a wrong
  // entry.
  const entries = typeof given === 'object' && !Array.isArray(given) ? Object.entries(given ?? {}) : undefined;
  if (!entries?.every(isKnown)) throw new Refusal(AMOUNT_REQUIRED_MESSAGE, { field: 'additionalPreferences' });
  return mergeStored((await readSettings(scope, type))(scope.userId).amounts, Object.fromEntries(entries));
}

export async function updatePreference(scope: Scope, input: UpdateNotificationPreferencesInput) {
  const { id: type, additionalPreferences, inAppEnabled, emailEnabled, pushEnabled } = input;
  if (!isNotificationType(type)) throw new Refusal('This type of notification could not be found.');
  // A null in the input becomes undefined and leaves its column alone, where a written null would
  // bring back the default.
  await save(scope, type, {
    inAppEnabled: inAppEnabled ?? undefined,
    emailEnabled: emailEnabled ?? undefined,
    pushEnabled: pushEnabled ?? undefined,
    amounts: additionalPreferences ? await changeAmounts(scope, type, additionalPreferences) : undefined,
  });
  return found(await findPreference(scope, type), 'type of notification');
}

export async function updateChannel(scope: Scope, platform: NotificationPlatformEnum, enabled: boolean) {
  for (const type of TYPE_NAMES) await save(scope, type, { [CHANNELS[platform]]: enabled });
}
