import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { CurrencyInput, type CurrencyInputProps } from '@/components/forms/CurrencyInput';

/** The large field of a form about one amount of the budget, which is planned in whole dollars. */
export const PlannedAmountField = (props: CurrencyInputProps) => (
  <CurrencyInput
    autoFocus
    aria-label="Amount"
    placeholder="$0"
    accessoryView={<KeyboardAccessoryView />}
    accessoryViewIdSuffix="planned-amount"
    className="w-full py-2xs text-center font-primary-medium text-2xl tabular-nums"
    {...props}
  />
);
