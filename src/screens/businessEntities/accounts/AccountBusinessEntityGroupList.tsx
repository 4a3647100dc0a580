/*
 * Draws the accounts by type, each with the business chosen for it. It keeps no state: the editing
 * hook supplies the values and `choose`, and a row finds its value under the field name built from
 * the account's id.
 */
import { AccountTypeSections } from '@/screens/household/shared/AccountTypeSections';
import { AccountBusinessEntityListItem } from './AccountBusinessEntityListItem';
import { getBusinessField, type useAccountBusinessEntityEditing } from './useAccountBusinessEntityEditing';

/**
 * Taken from the hook's result, so its types can't drift apart from these props.
 */
type Props = Pick<
  ReturnType<typeof useAccountBusinessEntityEditing>,
  'accountTypeSummaries' | 'businessEntities' | 'values' | 'choose'
>;

export function AccountBusinessEntityGroupList({ accountTypeSummaries, businessEntities, values, choose }: Props) {
  return (
    <AccountTypeSections
      accountTypeSummaries={accountTypeSummaries}
      renderAccount={(account, showDivider) => (
        <AccountBusinessEntityListItem
          key={account.id}
          account={account}
          businessEntities={businessEntities}
          currentBusinessEntityId={values[getBusinessField(account.id)]}
          showDivider={showDivider}
          onChange={choose}
        />
      )}
    />
  );
}
