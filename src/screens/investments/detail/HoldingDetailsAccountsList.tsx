/*
 * Lists the holdings of one security under the accounts they sit in. Pressing a row opens that
 * holding's own screen with the shared security, so this screen passes on what it already has and
 * loads nothing itself.
 */
import type { HoldingFieldsFragment, HoldingSecurityFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { InvestmentRow } from '../components/InvestmentRow';
import { formatShares } from '../formatShares';
import { HoldingDetailScreenRoute } from '../routes';
import { DetailSection } from './DetailSection';

interface RowProps {
  account: HoldingFieldsFragment['account'];
  quantity: number;
  value: number;
  onPress: () => void;
}

function HoldingDetailsAccountsListRow({ account, quantity, value, onPress }: RowProps) {
  // A value of 0 is falsy, so the row leaves the amount out rather than showing a zero, while the
  // share count is still drawn.
  return (
    <InvestmentRow
      logo={<AccountLogo account={account} size={24} />}
      title={account.displayName}
      subtitle={account.subtype?.display}
      amount={value ? formatCurrency(value) : undefined}
      detail={formatShares(quantity)}
      onPress={onPress}
    />
  );
}

interface Props {
  security: Maybe<HoldingSecurityFieldsFragment>;
  holdings: readonly HoldingFieldsFragment[];
}

export function HoldingDetailsAccountsList({ security, holdings }: Props) {
  // HoldingDetailScreen calls afterDeleteHolding before its own goBack, so after a successful
  // deletion this pop comes first and the detail's goBack second. A failed deletion calls neither.
  const { push, pop } = useNavigation();
  return (
    <DetailSection title="By accounts">
      {holdings.map((holding) => (
        <HoldingDetailsAccountsListRow
          key={holding.id}
          account={holding.account}
          quantity={holding.quantity ?? 0}
          value={holding.value}
          // The aggregate may be gone with its last holding, so a deletion closes this screen too.
          onPress={() =>
            push(HoldingDetailScreenRoute, { security, holding, showAccountHeader: true, afterDeleteHolding: pop })
          }
        />
      ))}
    </DetailSection>
  );
}
