import { isEqual, pick } from 'es-toolkit';
import { memo, type FunctionComponent } from 'react';
import type { DetailTransaction } from './documents';
import type { TransactionEdits } from './useTransactionEdits';

type Fields = readonly (keyof DetailTransaction)[];

/** Rows see only the fields that they name, so none can read one whose change wouldn't redraw it. */
export type RowsProps<Named extends Fields> = {
  transaction: Pick<DetailTransaction, Named[number]>;
  edits: TransactionEdits;
};

/** Leaves a group of rows alone when an edit changes none of its fields. */
export function redrawnFor<Named extends Fields, Props extends RowsProps<Named>>(
  fields: Named,
  Rows: FunctionComponent<Props>,
) {
  const narrow = (props: Props) => ({ ...props, transaction: pick(props.transaction, fields) });
  return memo(Rows, (before, after) => isEqual(narrow(before), narrow(after)));
}
