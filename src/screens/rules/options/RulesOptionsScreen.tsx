/*
 * Edits a single condition or action of the rule in the store, chosen by `fieldName`. A switch at
 * the top sets the field to its initial value or to undefined, and while it is on, FieldEditor
 * looks up the matching editor in a table and shows it below. Both write through updateRule, so a
 * change takes effect at once and there is no save step here.
 */
import { isNil } from 'es-toolkit';
import type { ReactNode } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { NavBar } from '@/navigation/bars/NavBar';
import { CONDITION_LABELS, RULE_FIELD_LABELS, type RuleField } from '@common/lib/rules/fields';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { INITIAL_ENABLED_VALUES } from '@common/lib/rules/options';
import { useEditingRule } from '../editor/useEditingRule';
import { PreviewBar } from '../preview/PreviewBar';
import { useEditingRulePreview } from '../preview/useEditingRulePreview';
import { LinkGoalOptions } from './actions/LinkGoalOptions';
import { LinkSavingsGoalOptions } from './actions/LinkSavingsGoalOptions';
import {
  BusinessEntityAction,
  CategoryActions,
  MerchantActions,
  OwnershipAction,
  ReviewStatusActions,
  TagActions,
} from './actions/simpleActions';
import { AmountOptions } from './criteria/AmountOptions';
import {
  AccountOptions,
  BusinessEntityCriteriaOptions,
  CategoryOptions,
  OwnershipOptions,
} from './criteria/listCriteria';
import { StringComparisonOptions } from './criteria/StringComparisonOptions';

/** Splits have a screen of their own. */
type OptionsField = keyof typeof INITIAL_ENABLED_VALUES;

/**
 * The mapped type ties each editor's value and setter to its own field, so an entry can't be
 * paired with the wrong kind of value. The value is never null here, since FieldEditor stops
 * before that; the setter does accept an empty value, which turns the field off.
 */
type Editors = {
  [Field in RuleField]?: (
    value: NonNullable<RuleFormValues[Field]>,
    set: (value: RuleFormValues[Field]) => void,
  ) => ReactNode;
};

/**
 * Each entry runs as a plain function inside FieldEditor, after an early return, so it must not
 * call hooks itself. The components that it returns may.
 */
const EDITORS: Editors = {
  originalStatementCriteria: (criteria, set) => <StringComparisonOptions criteria={criteria} onChangeCriteria={set} />,
  merchantNameCriteria: (criteria, set) => <StringComparisonOptions criteria={criteria} onChangeCriteria={set} />,
  categoryIds: (values, set) => <CategoryOptions values={values} onChange={set} />,
  amountCriteria: (amountCriteria, set) => <AmountOptions amountCriteria={amountCriteria} onChange={set} />,
  accountIds: (values, set) => <AccountOptions values={values} onChange={set} />,
  criteriaOwnershipSet: (values, set) => <OwnershipOptions values={values} onChange={set} />,
  criteriaBusinessEntitySet: (values, set) => <BusinessEntityCriteriaOptions values={values} onChange={set} />,
  setMerchantAction: (value, set) => <MerchantActions value={value} onChange={set} />,
  setCategoryAction: (value, set) => <CategoryActions value={value} onChange={set} />,
  addTagsAction: (value, set) => <TagActions value={value} onChange={set} />,
  reviewStatusAction: (value, set) => <ReviewStatusActions value={value} onChange={set} />,
  linkGoalAction: (value, set) => <LinkGoalOptions value={value} onChange={set} />,
  linkSavingsGoalAction: (value, set) => <LinkSavingsGoalOptions value={value} onChange={set} />,
  actionSetOwnership: (value, set) => <OwnershipAction value={value} onChange={set} />,
  actionSetBusiness: (value, set) => <BusinessEntityAction value={value} onChange={set} />,
};

/**
 * The table of condition labels is the test: a field without a label there is treated as an
 * action.
 */
const isCondition = (field: RuleField) => field in CONDITION_LABELS;

function FieldEditor<Field extends OptionsField>({ fieldName }: { fieldName: Field }) {
  const { rule, updateRule } = useEditingRule();
  const value: RuleFormValues[Field] = rule[fieldName];
  // An explicit check for null and undefined, so that an empty list, false or 0 still gets its
  // editor.
  if (value === undefined || value === null) return null;
  // updateRule merges the one key into the rule, so the other fields keep their values. The result
  // is undefined for a field without an entry in the table.
  const editor = EDITORS[fieldName]?.(value, (newValue) => updateRule({ [fieldName]: newValue }));
  // Actions are wrapped in a group here, while a condition's editor is shown just as it comes.
  return isCondition(fieldName) ? editor : <RowGroup>{editor}</RowGroup>;
}

/** Switches one condition or action on or off and edits its value, all in the rule that is being edited. */
export function RulesOptionsScreen({ fieldName }: { fieldName: OptionsField }) {
  const { rule, updateRule } = useEditingRule();
  const preview = useEditingRulePreview();
  // The same test as in FieldEditor, so the switch and the editor agree on whether the field is
  // on.
  const isOn = !isNil(rule[fieldName]);

  // Switching on relies on a non-null initial value, because updateRule drops null and undefined
  // and the switch would fall back to off. Switching off removes the field, so its former value is
  // gone and switching on again starts from the initial one.
  return (
    <Screen>
      <NavBar title={isCondition(fieldName) ? 'Condition' : 'Action'} />
      <PageBody>
        <RowGroup>
          <InputRow.Switch
            title={RULE_FIELD_LABELS[fieldName]}
            value={isOn}
            onChange={(isNowOn) => updateRule({ [fieldName]: isNowOn ? INITIAL_ENABLED_VALUES[fieldName] : undefined })}
          />
        </RowGroup>
        {!isOn && (
          <QelText size="sm" color="secondary" className="px-xl">
            {isCondition(fieldName)
              ? 'Turn this on to choose which transactions match.'
              : 'Turn this on to do this for each transaction that matches.'}
          </QelText>
        )}
        <FieldEditor fieldName={fieldName} />
      </PageBody>
      <PageFooter>
        <PreviewBar preview={preview} />
      </PageFooter>
    </Screen>
  );
}
