/*
 * Lays out the rule in two groups, conditions and actions, with one row per field. Fields with a
 * value to choose become a link that shows the value in words or its error, and plain on/off
 * fields become a switch that changes the rule in the store directly.
 */
import { View } from 'react-native';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { describeField, type RuleRecords } from '@common/lib/rules/describeFields';
import { ACTION_FIELDS, CONDITION_FIELDS, RULE_FIELD_LABELS, type RuleField } from '@common/lib/rules/fields';
import { useTheme } from '@/theme/useTheme';
import { Font } from '@/theme/typography';
import { TRANSACTION_RULES } from '@common/copy/transactionRules';
import type { RuleErrors } from '@common/lib/rules/validateRule';
import { Row } from './Row';
import { useEditingRule } from './useEditingRule';
import { useIsFieldOffered } from './useIsFieldOffered';

/** These have no value but their switch. */
const SWITCHES = ['setHideFromReportsAction', 'sendNotificationAction', 'setLinkToPaydownBudgetAction'] as const;
type SwitchField = (typeof SWITCHES)[number];

/**
 * A type guard, so that past this check the field is known to be one of the three switches.
 */
const isSwitch = (field: RuleField): field is SwitchField => SWITCHES.some((each) => each === field);

type Props = { records: RuleRecords; errors: RuleErrors | undefined };

/** The rule's conditions and actions. */
export function CreateEditRuleSettings({ records, errors }: Props) {
  const { rule, updateRule } = useEditingRule();
  const { color } = useTheme().variables;
  const isOffered = useIsFieldOffered(records);

  function renderField(field: RuleField) {
    if (!isSwitch(field)) {
      return (
        <Row key={field} fieldName={field} subtitle={describeField(field, rule, records)} error={errors?.[field]} />
      );
    }
    // Switching off stores undefined and not false, so the field counts as not set. The
    // explanation is shown for the paydown budget alone.
    return (
      <View key={field} className="border-t border-divider-primary">
        <InputRow.Switch
          title={RULE_FIELD_LABELS[field]}
          titleStyle={[Font.base, { color: color.content.primary }]}
          value={!!rule[field]}
          description={field === 'setLinkToPaydownBudgetAction' && TRANSACTION_RULES.LINK_TO_PAYDOWN_BUDGET_HELP_TEXT}
          onChange={(isOn) => updateRule({ [field]: isOn || undefined })}
        />
      </View>
    );
  }

  // A field that isn't offered still appears if the rule has a value for it. Otherwise that part
  // of the rule would apply without being visible here.
  const renderGroup = (title: string, fields: readonly RuleField[]) => (
    <RowGroup title={title}>{fields.filter((field) => isOffered(field) || rule[field]).map(renderField)}</RowGroup>
  );

  return (
    <>
      {renderGroup('If a transaction...', CONDITION_FIELDS)}
      {renderGroup('Then...', ACTION_FIELDS)}
    </>
  );
}
