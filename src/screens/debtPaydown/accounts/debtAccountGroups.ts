/*
 * Sorts debts into groups by subtype for display and, apart from that, splits them into those in
 * the plan and those left out of it. The grouping is a plain function, which a hook memoizes on
 * the identity of the accounts array, so a caller that builds a new array for every render gets no
 * reuse.
 */
import { groupBy, partition } from 'es-toolkit';
import { useMemo } from 'react';
import type { DebtAccount } from '../documents';

type GroupedFields = Pick<DebtAccount, 'subtype'>;

export interface DebtAccountGroup<Account> {
  /** The name of the subtype that its accounts share. */
  type: string;
  displayName: string;
  accounts: Account[];
}

/** Mortgages come first and credit cards last. */
const getSortKey = ({ type, displayName }: DebtAccountGroup<unknown>) =>
  type === 'mortgage' ? '0' : type === 'credit_card' ? 'zzz' : displayName;

/**
 * Compares by UTF-16 code unit and not by locale, so capitals sort before small letters: 'Student
 * Loan' precedes 'auto'.
 */
const compareText = (one: string, other: string) => (one < other ? -1 : Number(one > other));

export function groupDebtAccounts<Account extends GroupedFields>(accounts: readonly Account[]) {
  const groups = Object.entries(groupBy(accounts, ({ subtype }) => subtype.name)).map(
    ([type, members]): DebtAccountGroup<Account> => ({
      type,
      displayName: members[0]?.subtype.display || type,
      accounts: members,
    }),
  );
  return groups.sort((one, other) => compareText(getSortKey(one), getSortKey(other)));
}

export const useDebtAccountGroups = <Account extends GroupedFields>(accounts: readonly Account[]) =>
  useMemo(() => groupDebtAccounts(accounts), [accounts]);

/** `[included, excluded]` */
export const useDebtAccountSubGroups = <Account extends Pick<DebtAccount, 'excludeFromDebtPaydown'>>(
  accounts: readonly Account[],
) => useMemo(() => partition([...accounts], ({ excludeFromDebtPaydown }) => !excludeFromDebtPaydown), [accounts]);
