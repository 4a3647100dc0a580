/*
 * Renders the remaining filters as radio groups that read and write the surrounding form, so it
 * has to be placed inside one. The groups that map to a single field come from a table and are
 * drawn in a loop. The reviewer group is written out by itself, because a choice there sets two
 * fields together and its clearing can be withheld.
 */
import { ClearButton } from '@/components/forms/filters/ClearButton';
import { ClearFieldButton } from '@/components/forms/filters/ClearFieldButton';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import type { RadioOption } from '@/components/forms/RadioList';
import { RadioWithHeader } from '@/components/forms/RadioWithHeader';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { TRANSACTION_VISIBILITY_OPTIONS } from '@common/constants/transactions';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { ANYONE_VALUE } from '@common/lib/transactionFilters/reviewStatus';

/**
 * The negative label is derived unless one is given: 'Split' yields 'Not split'. Its value of
 * false is a choice of its own, distinct from an undefined field, which means that nothing was
 * chosen.
 */
const makeBooleanOptions = (label: string, negativeLabel = `Not ${label.toLowerCase()}`) => [
  { label, value: true },
  { label: negativeLabel, value: false },
];

/**
 * The order here is the order on the screen. The name is both the form field and the React key, so
 * a field can have just one group. The options are typed as unknown because some groups hold
 * booleans and the last one holds visibility values.
 */
const GROUPS: { title: string; name: keyof TransactionFilterFormValues; options: RadioOption<unknown>[] }[] = [
  { title: 'Recurring', name: 'isRecurring', options: makeBooleanOptions('Recurring') },
  { title: 'Attachments', name: 'hasAttachments', options: makeBooleanOptions('Has attachments', 'No attachments') },
  { title: 'Split', name: 'isSplit', options: makeBooleanOptions('Split') },
  { title: 'Notes', name: 'hasNotes', options: makeBooleanOptions('Has notes', 'No notes') },
  { title: 'Syncing', name: 'syncedFromInstitution', options: makeBooleanOptions('Synced from institution') },
  { title: 'Investments', name: 'isInvestmentAccount', options: makeBooleanOptions('In an investment account') },
  { title: 'Pending', name: 'isPending', options: makeBooleanOptions('Pending') },
  { title: 'Hidden', name: 'transactionVisibility', options: TRANSACTION_VISIBILITY_OPTIONS },
];

/**
 * Passing false hides the reviewer's clear button, but another reviewer can still be chosen.
 */
export function OtherFilters({ allowClearingNeedsReview = true }: { allowClearingNeedsReview?: boolean }) {
  const { values, setValues, setFieldValue } = useFormContext<TransactionFilterFormValues>();
  const [{ users }] = useHouseholdUsers();

  // Both fields are set in one call so that they stay in step: a reviewer u1 gives
  // needsReviewByUser 'u1' and needsReview true, and a call without an argument unsets both.
  const setReviewer = (reviewer?: string) =>
    void setValues({ ...values, needsReviewByUser: reviewer, needsReview: reviewer ? true : undefined });
  // Falls back to needsReview, so a filter that asks for review without naming a reviewer can be
  // cleared too.
  const canClearReviewer = allowClearingNeedsReview && Boolean(values.needsReviewByUser ?? values.needsReview);

  return (
    <>
      <FilterSectionHeader title="Other" />
      <RadioWithHeader
        title="Needs review by"
        options={[
          { label: 'Anyone', value: ANYONE_VALUE },
          ...users.map(({ id, displayName }) => ({ label: displayName, value: id })),
        ]}
        value={values.needsReviewByUser}
        onChange={setReviewer}
        headerRight={canClearReviewer && <ClearButton onPress={() => setReviewer()} />}
      />
      {GROUPS.map(({ title, name, options }) => (
        <RadioWithHeader
          key={name}
          title={title}
          options={options}
          value={values[name]}
          onChange={(value) => void setFieldValue(name, value)}
          headerRight={<ClearFieldButton name={name} />}
        />
      ))}
    </>
  );
}
