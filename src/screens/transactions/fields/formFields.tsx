import { useState } from 'react';
import { Keyboard } from 'react-native';
import { KeyboardAccessoryOverlay } from '@/components/forms/accessories/KeyboardAccessoryOverlay';
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { MerchantSuggestionsAccessoryView } from '@/components/forms/accessories/MerchantSuggestionsAccessoryView';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { SelectBudgetCategoryScreenRoute } from '@/screens/categories/routes';
import { useGetCategory } from '@/screens/categories/useGetCategory';
import { formatCategory } from '@common/lib/strings';

type FieldProps = { placeholder?: string; disabled?: boolean };

/** The form's `merchantName`, with the household's matching merchants above the keyboard. */
export function MerchantField({
  parentId,
  placeholder = 'Merchant name...',
  disabled,
}: FieldProps & { parentId: string }) {
  const { values, handleChangeField } = useFormContext<{ merchantName?: string }>();
  const [isFocused, setIsFocused] = useState(false);

  function takeSuggestion(name: string) {
    handleChangeField('merchantName')(name);
    Keyboard.dismiss();
  }

  return (
    <>
      <Field.Text
        name="merchantName"
        label="Merchant"
        placeholder={placeholder}
        autoCapitalize="words"
        autoComplete="off"
        disabled={disabled}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
      />
      {isFocused && !disabled && (
        <KeyboardAccessoryOverlay parentId={parentId}>
          <MerchantSuggestionsAccessoryView search={values.merchantName} onPressSuggestion={takeSuggestion} />
        </KeyboardAccessoryOverlay>
      )}
    </>
  );
}

/** The form's `categoryId`. */
export function CategoryField({ placeholder = 'Select category...', disabled }: FieldProps) {
  const { showModal } = useNavigation();
  const { values, handleChangeField } = useFormContext<{ categoryId?: string }>();
  const { category } = useGetCategory(values.categoryId);

  return (
    <Field.Button
      name="categoryId"
      label="Category"
      placeholder={placeholder}
      value={category ? formatCategory(category) : ''}
      disabled={disabled}
      onPress={() => showModal(SelectBudgetCategoryScreenRoute, { onSelectCategory: handleChangeField('categoryId') })}
    />
  );
}

export const NOTES_INPUT_PROPS = {
  placeholder: 'Add notes...',
  multiline: true,
  labelOnTop: true,
  minHeight: 24,
  accessoryView: <KeyboardAccessoryView />,
  accessoryViewIdSuffix: 'notes',
  returnKeyType: 'default',
} as const;

/** The message for the form's `amount`, whose entry is not a row. */
export function AmountError() {
  const { errors } = useFormContext();
  if (!errors.amount) return null;
  return (
    <QelText role="alert" size="sm" color="danger" className="text-center">
      {errors.amount}
    </QelText>
  );
}
