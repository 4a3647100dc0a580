/*
 * Adapts a transaction from the list query to the general Transaction component, and binds the
 * list's shared handlers to its id. The row is memoised on its props.
 */
import { memo } from 'react';
import type { TransactionRowFieldsFragment } from '@common/generated/graphql';
import { getTransactionRowProps } from '../components/getTransactionRowProps';
import { Transaction, type TransactionProps } from '../components/Transaction';

type Props = Pick<TransactionProps, 'selectionMode' | 'isChecked' | 'showOwner' | 'pendingTransactionsCanBeEdited'> & {
  transaction: TransactionRowFieldsFragment;
  onPress: (id: string) => void;
  onLongPress?: (id: string) => void;
  onPressCategory?: (id: string) => void;
};

/** Its handlers take the id, so that all rows share them and an edit redraws only its own row. */
export const TransactionsListRow = memo(function TransactionsListRow(props: Props) {
  // What is left in look is spread after the derived row props and so overrides them.
  const { transaction, onPress, onLongPress, onPressCategory, ...look } = props;
  const { id } = transaction;
  // The arrows made here are new on each render, but they arise below the memo and do not defeat
  // it. A missing handler stays undefined instead of becoming a function that does nothing.
  return (
    <Transaction
      {...getTransactionRowProps(transaction)}
      {...look}
      showDivider
      onPress={() => onPress(id)}
      onLongPress={onLongPress && (() => onLongPress(id))}
      onPressIcon={onPressCategory && (() => onPressCategory(id))}
    />
  );
});
