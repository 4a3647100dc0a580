import { useRef, useState } from 'react';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import { isNotNil, type Maybe } from '@common/lib/guards';
import { EditableValue } from './EditableValue';

type Props = {
  value: Maybe<number>;
  /** Absent for dollars. */
  currency?: Maybe<string>;
  onSave: (amount: number) => unknown;
  isSaving: boolean;
  /** What the amount is, for a screen reader. */
  label?: string;
};

/** An amount that is corrected in place, and saved when it is left. One that was emptied stays as it was. */
export function MagicImportEditableCurrencyField({ value, currency, onSave, isSaving, label = 'Amount' }: Props) {
  const [draft, setDraft] = useState<number | null>();
  const isEditing = useRef(false);
  const returnsFocus = useRef(false);
  // A refund's amounts are entered without their sign.
  const amount = Math.abs(value ?? 0);

  function edit() {
    isEditing.current = true;
    setDraft(amount);
  }

  /** A browser may tell of the blur after the input has gone. */
  function stop() {
    const wasEditing = isEditing.current;
    isEditing.current = false;
    setDraft(undefined);
    return wasEditing;
  }

  async function save() {
    if (stop() && isNotNil(draft) && draft !== amount) await onSave(draft);
  }
  useUnmount(() => void save());

  if (draft === undefined) {
    return (
      <EditableValue
        // Return and Escape leave the keyboard's focus where it was.
        ref={(button) => {
          if (returnsFocus.current) button?.focus();
          returnsFocus.current = false;
        }}
        label={label}
        text={typeof value === 'number' ? formatCurrencyWithCode(value, currency) : 'Add'}
        isPlaceholder={typeof value !== 'number'}
        isSaving={isSaving}
        onPress={edit}
      />
    );
  }
  return (
    <CurrencyInput
      autoFocus
      allowCents
      allowNullableValues
      selectTextOnFocus
      aria-label={label}
      sign={currency ? '' : undefined}
      value={draft}
      onChange={setDraft}
      onSubmitEditing={() => (returnsFocus.current = true)}
      onKeyPress={(event) => {
        if (event.nativeEvent.key !== 'Escape') return;
        event.preventDefault();
        returnsFocus.current = true;
        stop();
      }}
      onBlur={() => void save()}
      className="w-30 p-0 text-right font-primary-medium text-lg tabular-nums"
    />
  );
}
