/*
 * Draws a short explanation and under it one pressable row for each part of a split transaction.
 * The detail query spreads the fragment, the screen passes the parts in as `splits`, and a press
 * hands the part's id back, so navigation stays with the caller.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { TRANSACTIONS } from '@common/copy/transactions';
import type { TransactionDetailSplitMessageFieldsFragment } from '@common/generated/graphql';
import { Transaction } from '../components/Transaction';

/**
 * The ids of merchant and category aren't read below. With them Apollo's cache can by default keep
 * each as an entity of its own, so a changed name reaches these rows too.
 */
export const SPLIT_MESSAGE_FIELDS = gql(`
  fragment TransactionDetailSplitMessageFields on Transaction {
    id
    amount
    hideFromReports
    notes
    merchant {
      id
      name
    }
    category {
      id
      icon
    }
    tags {
      id
      name
      color
      order
    }
  }
`);

type Props = {
  /**
   * Drawn in the given order; the detail screen reverses the server's list beforehand.
   */
  splits: readonly TransactionDetailSplitMessageFieldsFragment[];
  onPressTransaction: (transactionId: string) => void;
};

/** Lists the parts of a transaction that was split. */
export function TransactionDetailSplitMessage({ splits, onPressTransaction }: Props) {
  // A null note and an empty one both count as no notes.
  return (
    <View className="bg-background-primary">
      <View className="items-center gap-sm border-b border-divider-primary p-xl">
        <Icon name="split" size={40} color="content.secondary" />
        <QelText size="sm" color="secondary" className="text-center">
          {TRANSACTIONS.SPLIT_MESSAGE}
        </QelText>
      </View>
      {splits.map(({ id, amount, merchant, category, tags, hideFromReports, notes }) => (
        <View key={id} className="border-b border-divider-primary">
          <Transaction
            name={merchant.name}
            amount={amount}
            icon={category.icon}
            tags={tags}
            showHiddenIcon={hideFromReports}
            hasNotes={Boolean(notes)}
            onPress={() => onPressTransaction(id)}
          />
        </View>
      ))}
    </View>
  );
}
