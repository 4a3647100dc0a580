/*
 * Draws one side of the net worth, the assets or the liabilities, as a heading with the total and
 * a row for each kind of account. The total is added up from the same sections that make the rows,
 * so the two can't disagree. A side without sections keeps its heading and gets an invitation to
 * add an account.
 */
import { upperFirst } from 'es-toolkit';
import { View } from 'react-native';
import { Currency } from '@/components/kit/text/Currency';
import { QelText } from '@/components/qel/QelText';
import { AccountTypeBalanceRow } from '@/screens/accounts/shared/AccountTypeBalanceRow';
import type { AccountGroupOverview } from '@/screens/accounts/shared/useAccountGroups';
import { Font } from '@/theme/typography';
import { sumCurrencyAmounts } from '@common/lib/money';
import { AddAccountEmpty } from '../card/AddAccountEmpty';
import { titleStyle } from '../card/DashboardCardHeader';

/**
 * The keys are also the possible values of AccountSide's type, so a side can't be added without
 * its word. The plural serves in the heading, where "asset" becomes "Assets", and in the texts for
 * an empty side.
 */
const GROUP_WORDS = { asset: 'assets', liability: 'liabilities' };

/** One side of the net worth. */
export interface AccountSide {
  type: keyof typeof GROUP_WORDS;
  /**
   * Asks for only the three fields used here, so whole account groups fit as well as shorter
   * objects made for the purpose.
   */
  sections: readonly Pick<AccountGroupOverview, 'title' | 'type' | 'amount'>[];
}

interface Props {
  group: AccountSide;
  /**
   * Gets the title of the pressed row, not its account type.
   */
  onPressType: (title: string) => void;
}

/**
 * A section's type is renamed to accountType because type already means the side. Titles serve as
 * keys, so they have to differ within a side. Sections of 1200 and 300 give rows with these
 * amounts and 1500 in the heading.
 */
export function AccountsTypeCard({ group: { type, sections }, onPressType }: Props) {
  const word = GROUP_WORDS[type];
  return (
    <View className="flex-1">
      <View className="flex-row items-center justify-between border-b border-divider-primary p-default">
        <QelText {...titleStyle} role="heading" aria-level={2}>
          {upperFirst(word)}
        </QelText>
        <Currency
          value={sumCurrencyAmounts(sections.map(({ amount }) => amount))}
          fontStyle="medium"
          style={Font.tabular}
        />
      </View>
      {sections.map(({ title, type: accountType, amount }) => (
        <AccountTypeBalanceRow key={title} {...{ title, accountType, amount }} onPress={() => onPressType(title)} />
      ))}
      {sections.length === 0 && (
        <AddAccountEmpty
          title={`No ${word} accounts`}
          description={`You haven't added any ${word} to Quorvan. Add an account now to track your net worth.`}
        />
      )}
    </View>
  );
}
