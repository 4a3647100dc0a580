/*
 * Holds form parts that several transaction forms can share: merchant and category fields, the
 * settings of a notes input, and the amount's error message. The components take their values and
 * errors from the surrounding form's context rather than from props, so they must be rendered
 * inside a form that uses the same key names. Changes are written back through that context too.
 */
import { useState } from 'react';
import { KeyboardAccessoryOverlay } from '@/components/forms/accessories/KeyboardAccessoryOverlay';
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { MerchantSuggestionsAccessoryView } from '@/components/forms/accessories/MerchantSuggestionsAccessoryView';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { SelectBudgetCategoryScreenRoute } from '@/screens/categories/routes';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { formatCategory } from '@common/lib/strings';
import { MAX_NOTES_LENGTH } from '@common/rules/limits';

type FieldProps = { placeholder?: string; disabled?: boolean };

/**
 * The form's `merchantName`, with the household's matching merchants above the keyboard. A browser has no such bar:
 * there they stand under the field until one is taken, so Tab reaches them and leaving the field moves no row.
 */
export function MerchantField({
  parentId,
  placeholder = 'Merchant name...',
  disabled,
}: FieldProps & { parentId: string }) {
  const { values, handleChangeField } = useFormContext<{ merchantName?: string }>();
  const [isFocused, setIsFocused] = useState(false);
  // Used in the browser, where suggestions wait for typing; elsewhere focus alone brings them up.
  const [isTyped, setIsTyped] = useState(false);

  // Writes the name into the form, then clears the typed flag, which closes the browser's inline
  // list until the next edit. On a device the overlay depends on focus and isn't closed by this.
  function takeSuggestion(name: string) {
    handleChangeField('merchantName')(name);
    setIsTyped(false);
  }

  // A disabled field gets false here, so neither of the two places below has suggestions to show.
  const suggestions = !disabled && (
    <MerchantSuggestionsAccessoryView
      search={values.merchantName}
      isInline={isWeb}
      onPressSuggestion={takeSuggestion}
    />
  );

  // The same element is placed in one of two spots: as a child of the field in a browser, or in an
  // overlay tied to parentId while the field has focus.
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
        onValueChange={() => setIsTyped(true)}
      >
        {isWeb && isTyped && suggestions}
      </Field.Text>
      {!isWeb && isFocused && <KeyboardAccessoryOverlay parentId={parentId}>{suggestions}</KeyboardAccessoryOverlay>}
    </>
  );
}

/** The form's `categoryId`. */
export function CategoryField({ placeholder = 'Select category...', disabled }: FieldProps) {
  // The form holds just the id. The category is looked up for its label, which is an empty string
  // while there is none. The modal receives the form's own change handler, so a choice lands in
  // categoryId directly.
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

/**
 * Meant to be spread onto an input; `as const` keeps literals such as 'default' from widening to
 * string, which narrower prop types would refuse.
 */
export const NOTES_INPUT_PROPS = {
  placeholder: 'Add notes...',
  multiline: true,
  labelOnTop: true,
  minHeight: 24,
  maxLength: MAX_NOTES_LENGTH,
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
