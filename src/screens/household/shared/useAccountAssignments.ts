import { useRef } from 'react';
import { useSubmission } from '@/lib/graphQl/useSubmission';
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
  const submission = useSubmission<AssignmentValues>();
  const queue = useRef<Promise<unknown>>(Promise.resolve());

  function saveNext(values: AssignmentValues) {
    const loaded = Object.fromEntries(accounts.map((account) => [getField(account.id), getLoadedValue(account)]));
    async function saveChanges(stored: AssignmentValues) {
      const changes = accounts.flatMap(({ id }) => {
        const value = values[getField(id)];
        return value === undefined || value === stored[getField(id)] ? [] : [{ id, value }];
      });
      if (changes.length > 0) await send(changes);
    }
    return submission.run(values, saveChanges, loaded);
  }

  return useLoading((values: AssignmentValues) => {
    const turn = queue.current.then(() => saveNext(values));
    queue.current = turn.catch(() => undefined);
    return turn;
  });
}
