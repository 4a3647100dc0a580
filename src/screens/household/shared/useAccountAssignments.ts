import { useRef, useState } from 'react';
import { useLoading } from '@/lib/hooks/useLoading';

/** One value for each account, such as its owner, under a name that the account's id ends. */
export type AssignmentValues = Partial<Record<string, string>>;

interface Options<Account> {
  accounts: readonly Account[];
  getField: (accountId: string) => string;
  getLoadedValue: (account: Account) => string;
  send: (changes: { id: string; value: string }[]) => Promise<unknown>;
}

/**
 * Saves what differs from both the accounts as loaded and the last save, which a reload may not show yet. Saves go out
 * one after the other, so that a choice taken back before an answer is compared with what that answer said.
 */
export function useAccountAssignments<Account extends { id: string }>(options: Options<Account>) {
  const { accounts, getField, getLoadedValue, send } = options;
  // Undefined stands for a save whose answer was lost.
  const [lastSaved] = useState(() => new Map<string, string | undefined>());
  const queue = useRef<Promise<unknown>>(Promise.resolve());

  async function saveNext(values: AssignmentValues) {
    const changes = accounts.flatMap((account) => {
      const value = values[getField(account.id)];
      const isSaved =
        value === getLoadedValue(account) && (!lastSaved.has(account.id) || value === lastSaved.get(account.id));
      return value === undefined || isSaved ? [] : [{ id: account.id, value }];
    });
    if (changes.length === 0) return;
    for (const { id } of changes) lastSaved.set(id, undefined);
    await send(changes);
    for (const { id, value } of changes) lastSaved.set(id, value);
  }

  return useLoading((values: AssignmentValues) => {
    const turn = queue.current.then(() => saveNext(values));
    queue.current = turn.catch(() => undefined);
    return turn;
  });
}
