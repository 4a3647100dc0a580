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

  const saveNext = (values: AssignmentValues) =>
    submission.run(values, async (saved) => {
      const changes = accounts.flatMap((account) => {
        const field = getField(account.id);
        const [value, loaded] = [values[field], getLoadedValue(account)];
        return value === undefined || (value === loaded && value === (saved[field] ?? loaded))
          ? []
          : [{ id: account.id, value }];
      });
      if (changes.length > 0) await send(changes);
    });

  return useLoading((values: AssignmentValues) => {
    const turn = queue.current.then(() => saveNext(values));
    queue.current = turn.catch(() => undefined);
    return turn;
  });
}
