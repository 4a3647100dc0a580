/*
 * Renders the rows in which a rule's simpler actions are edited. The rows keep no state of their
 * own: they show the `value` they are given and report a new one through `onChange`, and the
 * reviewer alone is read from and written to the edited rule directly. Where an action stores ids,
 * the row finds the matching record for its name and icon, so a stored id has nothing to show
 * until that record has loaded.
 */
import { InputRow } from '@/components/forms/InputRow';
import { OptionsFilterRow } from '@/components/forms/filters/OptionsFilterRow';
import { Dot } from '@/components/kit/feedback/Dot';
import { useNavigation } from '@/navigation/useNavigation';
import { BusinessEntityIcon } from '@/screens/businessEntities/shared/BusinessEntityIcon';
import { useSelectBusinessEntityScreen } from '@/screens/businessEntities/shared/useSelectBusinessEntityScreen';
import { SelectBudgetCategoryScreenRoute } from '@/screens/categories/routes';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { useSelectOwnershipScreen } from '@/screens/household/shared/useSelectOwnershipScreen';
import { DOT_SIZE_PT } from '@/screens/tags/tags';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { Font } from '@/theme/typography';
import { ANYONE_VALUE, REVIEW_STATUS_OPTIONS, ReviewStatus } from '@common/lib/transactionFilters/reviewStatus';
import { useEditingRule } from '../../editor/useEditingRule';

/**
 * What is stored for an action and what is reported back have the same type, so a parent can put
 * the new value straight in place of the old one.
 */
type Props<Value> = { value: Value; onChange: (value: Value) => void };

/**
 * Asks for focus only while the name is empty, so an action that already has a name doesn't claim
 * the keyboard when it is shown.
 */
export const MerchantActions = ({ value, onChange }: Props<string>) => (
  <InputRow.Text
    title="Rename to"
    placeholder="Name"
    value={value}
    autoFocus={!value}
    autoCapitalize="words"
    autoComplete="off"
    onChange={onChange}
  />
);

/**
 * The placeholder depends on the id and the shown text on the loaded category. With an id whose
 * category hasn't arrived, the row therefore shows neither, and doesn't invite the user to select
 * something that is already set.
 */
export function CategoryActions({ value, onChange }: Props<string>) {
  const { showModal } = useNavigation();
  // The hook also runs for an empty id. That is why `loading` below checks `value` too: without
  // it, a new action could show a spinner in place of its placeholder.
  const { category, isLoadingInitialData } = useGetCategory(value);
  return (
    <InputRow.Button
      title="Update category to"
      placeholder={value ? undefined : 'Select category...'}
      value={category && `${category.icon} ${category.name}`}
      loading={!!value && isLoadingInitialData}
      alwaysShowChevron
      onPress={() => showModal(SelectBudgetCategoryScreenRoute, { onSelectCategory: onChange })}
    />
  );
}

export function OwnershipAction({ value, onChange }: Props<string>) {
  // Called for its loading flag alone; the options themselves come from the hook below.
  const [{ isLoadingInitialData }] = useHouseholdUsers();
  const { ownershipOptions, showSelectOwnershipScreen } = useSelectOwnershipScreen({
    title: 'Select owner',
    initialOwnerUserId: value,
    // The picker reports a whole option, but the rule stores just its value.
    onSelectOwner: (option) => onChange(option.value),
  });
  // Stays undefined when no option has this value, and the row then has no name or icon.
  const owner = ownershipOptions.find((option) => option.value === value);
  return (
    <InputRow.Button
      title="Update owner to"
      placeholder={value ? undefined : 'Select owner...'}
      value={owner?.name}
      icon={owner?.smallIcon}
      loading={!!value && isLoadingInitialData}
      alwaysShowChevron
      onPress={showSelectOwnershipScreen}
    />
  );
}

/**
 * Follows the same path as the owner row, except that one hook supplies the options, the loading
 * flag and the function that opens the picker.
 */
export function BusinessEntityAction({ value, onChange }: Props<string>) {
  const { businessEntityOptions, isLoadingInitialData, showSelectBusinessEntityScreen } = useSelectBusinessEntityScreen(
    {
      title: 'Select business',
      initialBusinessEntityId: value,
      onSelectEntity: (option) => onChange(option.value),
    },
  );
  // The option also carries `titleStyle`, so the name can look the same here as the picker's hook
  // defines it.
  const business = businessEntityOptions.find((option) => option.value === value);
  return (
    <InputRow.Button
      title="Set business to"
      placeholder={value ? undefined : 'Select business...'}
      value={business?.name}
      valueStyle={business?.titleStyle}
      icon={
        business && (
          <BusinessEntityIcon value={business.value} logoUrl={business.logoUrl} color={business.color} iconSize={14} />
        )
      }
      loading={!!value && isLoadingInitialData}
      alwaysShowChevron
      onPress={showSelectBusinessEntityScreen}
    />
  );
}

/**
 * Converts between the stored tag ids and the options that the filter row works with. `selected`
 * is filtered out of `options`, so it follows the order of the tags and not that of `value`: with
 * tags a, b, c and a value of [c, a], it is a, c. An id without a loaded tag is left out.
 */
export function TagActions({ value, onChange }: Props<string[]>) {
  const { tags, isLoadingInitialData } = useTransactionTags();
  const options = tags.map(({ id, name, color }) => ({
    value: id,
    title: name,
    icon: <Dot size={DOT_SIZE_PT} color={color} />,
  }));
  return (
    <OptionsFilterRow
      name="tags"
      title="Tags added"
      titleStyle={Font.medium}
      emptySubtitle="No tags"
      options={options}
      isLoadingOptions={isLoadingInitialData}
      selected={options.filter((option) => value.includes(option.value))}
      onChangeSelected={(chosen) => onChange(chosen.map((option) => option.value))}
    />
  );
}

/** Also edits who is to review. */
export function ReviewStatusActions({ value, onChange }: Props<ReviewStatus>) {
  // The reviewer is a separate field of the rule, so it bypasses `onChange`, which carries just
  // the status. A rule without a reviewer shows "Anyone", but picking "Anyone" stores
  // `ANYONE_VALUE` and not undefined.
  const { rule, updateRule } = useEditingRule();
  const [{ users }] = useHouseholdUsers();
  return (
    <>
      <InputRow.Picker
        title="Mark as"
        placeholder="Select value"
        options={REVIEW_STATUS_OPTIONS}
        value={value}
        showDivider
        onChange={onChange}
      />
      {value === ReviewStatus.NeedsReview && (
        <InputRow.Picker
          title="Reviewer"
          options={[
            { value: ANYONE_VALUE, label: 'Anyone' },
            ...users.map(({ id, displayName }) => ({ value: id, label: displayName })),
          ]}
          value={rule.needsReviewByUserAction ?? ANYONE_VALUE}
          onChange={(reviewer: string) => updateRule({ needsReviewByUserAction: reviewer })}
        />
      )}
    </>
  );
}
