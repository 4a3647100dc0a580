/*
 * Lays out the rows of the bulk form, where a field without a value means that the transactions
 * keep what they have. The picker, owner and business rows write through `useChoice`, which turns
 * "No change" back into a missing value. The goal and tags rows are handed in by the parent, which
 * loads the data they need. Other rows come and go with the household's settings or with another
 * field's value.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import type { PickerOption } from '@/components/kit/inputs/Picker';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useSelectBusinessEntityScreen } from '@/screens/businessEntities/shared/useSelectBusinessEntityScreen';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { useSelectOwnershipScreen } from '@/screens/household/shared/useSelectOwnershipScreen';
import { NO_CHANGE_PLACEHOLDER, NO_CHANGE_VALUE } from '@common/constants/bulkEdit';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { ANYONE_VALUE, REVIEW_STATUS_OPTIONS, ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import { CategoryField, MerchantField, NOTES_INPUT_PROPS } from '../fields/formFields';
import {
  NOTES_PICKER_OPTIONS,
  RECURRING_PICKER_OPTIONS,
  REPLACE_NOTES_PICKER_VALUE,
  TOGGLE_TRANSACTION_PICKER_OPTIONS,
  type BulkFormValues,
} from './bulkForm';

/**
 * Gives rows without a choice the same look, with the "No change" text where the value would be.
 */
const UNSET = { placeholder: NO_CHANGE_PLACEHOLDER, alwaysShowChevron: true };

/** "No change" is stored as no value, so that the row shows it as a placeholder like the untouched ones. */
function useChoice(name: keyof BulkFormValues) {
  const { setFieldValue } = useFormContext<BulkFormValues>();
  // Only the exact "No change" value is dropped. Others that are falsy are real choices and must
  // get through: `isRecurring: false` marks the transactions as not recurring, and a null would
  // clear a field.
  return (value: unknown) => void setFieldValue(name, value === NO_CHANGE_VALUE ? undefined : value);
}

interface ChoiceFieldProps {
  name: keyof BulkFormValues;
  label: string;
  /**
   * Given without a "No change" entry, which `ChoiceField` puts in front.
   */
  options: readonly PickerOption<unknown>[];
  disabled?: boolean;
  description?: string;
}

export function ChoiceField(props: ChoiceFieldProps) {
  const options = [{ label: NO_CHANGE_PLACEHOLDER, value: NO_CHANGE_VALUE }, ...props.options];
  // `options` has to come after the spread of `props`, or the caller's list would replace the one
  // with "No change" and a choice could not be taken back.
  return <Field.Picker {...UNSET} {...props} options={options} onValueChange={useChoice(props.name)} />;
}

function OwnerField({ ownerUserId }: BulkFormValues) {
  const choose = useChoice('ownerUserId');
  // The form holds no value for "No change", so a missing owner is translated back into that
  // option for the screen to start from.
  const { ownershipOptions, showSelectOwnershipScreen } = useSelectOwnershipScreen({
    includeNoChangeOption: true,
    initialOwnerUserId: ownerUserId ?? NO_CHANGE_VALUE,
    onSelectOwner: ({ value }) => choose(value),
  });
  // While no owner is chosen no option matches, and the empty name lets the placeholder show.
  const name = ownershipOptions.find(({ value }) => value === ownerUserId)?.name ?? '';
  return <Field.Button {...UNSET} name="ownerUserId" label="Owner" value={name} onPress={showSelectOwnershipScreen} />;
}

/**
 * Works like the owner row, but is left out when the household has no business to choose.
 */
function BusinessField({ businessEntityId }: BulkFormValues) {
  const choose = useChoice('businessEntityId');
  const { businessEntityOptions: options, showSelectBusinessEntityScreen: open } = useSelectBusinessEntityScreen({
    title: 'Change business',
    includeNoChangeOption: true,
    nonePresentation: 'hidden',
    initialBusinessEntityId: businessEntityId ?? NO_CHANGE_VALUE,
    onSelectEntity: ({ value }) => choose(value),
  });
  // With nothing but "No change" and the none entry there is no business to pick. An empty list
  // hides the row too, as `every` is true for it. The check stands below the hooks because React
  // needs them to run in the same order on each render.
  if (options.every(({ value }) => value === NO_CHANGE_VALUE || value === BUSINESS_ENTITY_NONE_VALUE)) return null;
  const name = options.find(({ value }) => value === businessEntityId)?.name ?? '';
  return <Field.Button {...UNSET} name="businessEntityId" label="Business" value={name} onPress={open} />;
}

export function BulkUpdateFields({ tagsField, goalFields }: { tagsField: ReactNode; goalFields: ReactNode }) {
  const { values, isSubmitting } = useFormContext<BulkFormValues>();
  const [{ users }] = useHouseholdUsers();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const hasBusinesses = useAreBusinessesOn();

  // "Anyone" is a choice of its own and is sent as null, which unassigns the review. "No change",
  // added by `ChoiceField`, leaves the reviewer out of the update instead.
  const reviewers = [
    { label: 'Anyone', value: ANYONE_VALUE },
    ...users.map(({ id, displayName }) => ({ label: displayName, value: id })),
  ];

  // Hiding a row doesn't clear its value. If someone types new notes and then switches to removing
  // notes, the text stays in the form, and `transformValuesForSubmission` leaves it out. A new
  // dependent row needs the same treatment there.
  return (
    // Keeps the second half of a double click on "Apply" from the row that lay under it.
    <Dimmed disabled={isSubmitting}>
      <View className="gap-default">
        <RowGroup>
          <MerchantField parentId="BulkUpdate" placeholder={NO_CHANGE_PLACEHOLDER} />
          <CategoryField placeholder={NO_CHANGE_PLACEHOLDER} />
          <Field.Date {...UNSET} name="date" label="Date" />
          {hasOwners && <OwnerField {...values} />}
          {hasBusinesses && <BusinessField {...values} />}
          {goalFields}
        </RowGroup>
        <RowGroup>
          <ChoiceField name="notesAction" label="Notes" options={NOTES_PICKER_OPTIONS} />
          {values.notesAction === REPLACE_NOTES_PICKER_VALUE && (
            <Field.Text {...NOTES_INPUT_PROPS} name="notes" label="New notes" />
          )}
          {tagsField}
        </RowGroup>
        <RowGroup>
          <ChoiceField name="reviewStatus" label="Review status" options={REVIEW_STATUS_OPTIONS} />
          {values.reviewStatus === ReviewStatus.NeedsReview && (
            <ChoiceField name="needsReviewByUserId" label="Reviewer" options={reviewers} />
          )}
          <ChoiceField name="isRecurring" label="Recurring" options={RECURRING_PICKER_OPTIONS} />
          <ChoiceField name="hide" label="Visibility" options={TOGGLE_TRANSACTION_PICKER_OPTIONS} />
        </RowGroup>
      </View>
    </Dimmed>
  );
}
