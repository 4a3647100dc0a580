/*
 * Draws an info banner that names the merchant, date and total of the original transaction, with a
 * button that leaves the opening of the splits to the caller. The fragment lists the fields that
 * the banner reads, and the detail query spreads it, so another field has to be added there before
 * it can be drawn here.
 */
import { DateTime } from 'luxon';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { Banner } from '@/components/kit/feedback/Banner';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { gql } from '@/lib/graphQl/gql';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { Mobile_OriginalTransactionFieldsFragment } from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';

export const ORIGINAL_TRANSACTION_FIELDS = gql(`
  fragment Mobile_OriginalTransactionFields on Transaction {
    id
    date
    amount
    merchant {
      id
      name
    }
  }
`);

type Props = {
  originalTransaction: Mobile_OriginalTransactionFieldsFragment;
  onClickOpenSplits: () => void;
  style?: StyleProp<ViewStyle>;
};

/**
 * A text nested in the sentence's own text, so it flows inline with it. It takes a plain string,
 * so values are formatted before they get here.
 */
function Fact({ children }: { children: string }) {
  return (
    <Text size="small" fontStyle="medium" color="content.info">
      {children}
    </Text>
  );
}

/** Tells, on one part of a split, what it is a part of. */
export function SplitTransactionBanner({ originalTransaction, onClickOpenSplits, style }: Props) {
  // The amount keeps its sign up to this point. `Math.abs` drops it for the sentence, so -84.32 is
  // formatted as 84.32.
  const { merchant, date, amount } = originalTransaction;
  return (
    <Banner type="info" style={style}>
      <Icon name="split" size={24} color="content.info" />
      <View className="flex-1 items-start gap-sm">
        <Text size="small" color="content.info">
          This transaction is a split, the original transaction on the account statement was from{' '}
          <Fact>{merchant.name}</Fact> on <Fact>{parseISODate(date).toLocaleString(DateTime.DATE_FULL)}</Fact> with a
          total of <Fact>{formatCurrency(Math.abs(amount))}</Fact>
        </Text>
        <DefaultButton size="small" onPress={onClickOpenSplits}>
          Open splits
        </DefaultButton>
      </View>
    </Banner>
  );
}
