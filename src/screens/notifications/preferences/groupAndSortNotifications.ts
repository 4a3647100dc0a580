/*
 * Arranges notification types for a list: first into groups, then the groups by a fixed order,
 * then each group's items by title.
 */
import { groupBy, sortBy } from 'es-toolkit';
import type { NotificationPreferenceFieldsFragment } from '@common/generated/graphql';

export type NotificationPreference = NotificationPreferenceFieldsFragment;

const NOTIFICATION_GROUP_ORDER = ['Accounts', 'Transactions', 'Investments', 'Budget', 'Recurring', 'Goals', 'Other'];

/** Pairs of a group's name and its preferences by title. Unknown groups come last. */
export function groupAndSortNotifications<Item extends Pick<NotificationPreference, 'group' | 'title'>>(
  preferences: readonly Item[],
): [name: string, preferences: Item[]][] {
  // A null group goes under the empty name, which isn't in the fixed order and so lands among the
  // unknown ones.
  const groups = Object.entries(groupBy(preferences, ({ group }) => group ?? ''));
  const placeOf = (name: string) => {
    const place = NOTIFICATION_GROUP_ORDER.indexOf(name);
    // indexOf gives -1 for an unknown name, which would sort before Accounts at 0; the list's
    // length, 7, puts it after Other at 6.
    return place < 0 ? NOTIFICATION_GROUP_ORDER.length : place;
  };
  return sortBy(groups, [([name]) => placeOf(name)]).map(([name, items]) => [
    name,
    sortBy(items, [({ title }) => (title ?? '').toLowerCase()]),
  ]);
}
