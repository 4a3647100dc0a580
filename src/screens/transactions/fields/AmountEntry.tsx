/*
 * Presets the shared currency input for a large, centred amount with cents and a keyboard
 * accessory, turning the text green-styled for credits.
 */
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { CurrencyInput, type CurrencyInputProps } from '@/components/forms/CurrencyInput';
import { cn } from '@/theme/classNames';

export const AMOUNT_ENTRY_CLASSES = 'w-full py-2xs text-center font-primary-medium text-2xl tabular-nums';

/** The large amount at the top of a transaction's forms. */
export function AmountEntry({ isCredit, ...props }: CurrencyInputProps & { isCredit?: boolean }) {
  // The caller's props are spread last, so a passed className replaces the whole preset, credit
  // colour included.
  return (
    <CurrencyInput
      aria-label="Amount"
      allowCents
      accessoryView={<KeyboardAccessoryView />}
      accessoryViewIdSuffix="amount-input"
      className={cn(AMOUNT_ENTRY_CLASSES, isCredit && 'text-content-success')}
      {...props}
    />
  );
}
