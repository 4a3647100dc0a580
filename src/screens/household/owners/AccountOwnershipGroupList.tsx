/*
 * Lays out accounts as rows in which the owner can be chosen, either in sections by account type
 * or on a single bordered card. Both layouts share one row renderer, which looks up each account's
 * current owner in `values` by its field name. Choices go straight up through `onChange`, and
 * nothing is stored here.
 */
import { View } from 'react-native';
import { AccountTypeSections } from '../shared/AccountTypeSections';
import type { AssignmentValues } from '../shared/useAccountAssignments';
import { AccountOwnershipListItem } from './AccountOwnershipListItem';
import { getOwnerField, type OwnedAccount, type useAccountOwnershipEditing } from './useAccountOwnershipEditing';

/**
 * Exactly one of the two shapes is given. The optional undefined key lets the code tell them apart
 * by reading `accountTypeSummaries`.
 */
type Accounts =
  | { accounts: readonly OwnedAccount[]; accountTypeSummaries?: undefined }
  | Pick<ReturnType<typeof useAccountOwnershipEditing>, 'accountTypeSummaries'>;

type Props = Accounts & {
  values: AssignmentValues;
  /** Keep its identity, or every choice draws all rows. */
  onChange: (field: string, owner: string) => void;
  showOwnership?: boolean;
};

/** The accounts with their owners, by account type or on one card. */
export function AccountOwnershipGroupList({ values, onChange, showOwnership = true, ...list }: Props) {
  const renderAccount = (account: OwnedAccount, showDivider: boolean) => (
    <AccountOwnershipListItem
      key={account.id}
      account={account}
      currentOwnerId={values[getOwnerField(account.id)]}
      isCondensed={!!list.accountTypeSummaries || !showOwnership}
      showDivider={showDivider}
      showOwnership={showOwnership}
      onChange={onChange}
    />
  );

  // An empty list of summaries is truthy, so it still takes the sectioned layout.
  if (list.accountTypeSummaries) {
    return <AccountTypeSections accountTypeSummaries={list.accountTypeSummaries} renderAccount={renderAccount} />;
  }
  // The last row gets no divider: of three accounts, those at index 0 and 1 have one and that at
  // index 2 doesn't.
  return (
    <View className="overflow-hidden rounded-lg border border-border-primary shadow-sm">
      {list.accounts.map((account, index) => renderAccount(account, index < list.accounts.length - 1))}
    </View>
  );
}
