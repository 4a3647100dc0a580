import type { ApolloCache, OperationVariables } from '@apollo/client';
import { compact } from 'es-toolkit';
import { formatISODate, isoDateToMonthAndYear } from '@common/lib/dates';

type StoredRecord = { __typename?: string; __ref?: string; [field: string]: unknown };
type Store = Record<string, StoredRecord | undefined>;

/** Where a record has no name itself, that of the record that it belongs to tells which it is. */
const OWNERS = ['merchant', 'account', 'security', 'institution'];

/** One of these is of the record that is changed, and the other ids next to it tell what it is changed to. */
const CHANGED = ['id', 'transactionId', 'merchantId', 'streamId'];

function getName(store: Store, record: StoredRecord | undefined): string | undefined {
  const name = record?.name ?? record?.displayName;
  if (typeof name === 'string' && name) return name;
  for (const field of OWNERS) {
    const owner = record?.[field] as StoredRecord | undefined;
    const ownerName = owner && getName(store, owner.__ref ? store[owner.__ref] : owner);
    if (ownerName) return ownerName;
  }
  return undefined;
}

function describeRecord(store: Store, id: unknown) {
  const key = Object.keys(store).find((each) => each.endsWith(`:${String(id)}`) && getName(store, store[each]));
  const record = key ? store[key] : undefined;
  // A household has many transactions with one merchant.
  const day = typeof record?.date === 'string' && formatISODate(record.date, 'MMMM d');
  return compact([getName(store, record), day]);
}

/**
 * Says what a write is about, as far as the cache knows it: "Groceries, May 2026". A `startDate` is the first day of the
 * month that is budgeted.
 */
export function describeWrite(cache: ApolloCache, { input, ...variables }: OperationVariables): string | undefined {
  const given: Record<string, unknown> = { ...variables, ...(input as object) };
  const changed = CHANGED.map((name) => given[name]).find(Boolean);
  const ownName = changed ? undefined : (given.name ?? given.merchantName);
  const ids = changed ? [changed] : Object.keys(given).flatMap((key) => (key.endsWith('Id') ? [given[key]] : []));
  const store = cache.extract() as Store;
  const names = typeof ownName === 'string' ? [ownName] : ids.flatMap((id) => describeRecord(store, id));
  const month = given.month ?? given.startDate;
  return compact([...names, typeof month === 'string' && isoDateToMonthAndYear(month)]).join(', ') || undefined;
}
