/*
 * Offers debit and credit as two segments over a value that the caller holds.
 */
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { AMOUNT_UNIT_CREDIT, AMOUNT_UNIT_DEBIT, type AmountUnit } from '../transactionAmounts';

type Props = {
  value: AmountUnit;
  onChange: (unit: AmountUnit) => void;
  /**
   * Order matters: the first title labels the debit segment. Leaving the pair out gives "Debit"
   * and "Credit".
   */
  titles?: readonly [debit: string, credit: string];
  background?: 'base' | 'card';
};

export function AmountUnitControl({ titles: [debit, credit] = ['Debit', 'Credit'], ...props }: Props) {
  return (
    <SegmentedControl<AmountUnit>
      options={[
        { title: debit, value: AMOUNT_UNIT_DEBIT, icon: 'minus-circle' },
        { title: credit, value: AMOUNT_UNIT_CREDIT, icon: 'plus-circle' },
      ]}
      {...props}
    />
  );
}
