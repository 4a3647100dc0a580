/*
 * Shows a field of the rule as a link with its label and, below it, either the value or the error,
 * and opens the screen on which the field is edited.
 */
import { upperFirst } from 'es-toolkit';
import { memo } from 'react';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import { Font } from '@/theme/typography';
import { RULE_FIELD_LABELS, type RuleField } from '@common/lib/rules/fields';
import { RulesOptionsScreenRoute, RulesSplitsScreenRoute } from '../routes';

type Props = { fieldName: RuleField; subtitle?: string; error?: string };

/** One condition or action of the rule, with its value in words. A press edits it. */
export const Row = memo(function Row({ fieldName, subtitle, error }: Props) {
  const { push } = useNavigation();
  const { content } = useTheme().variables.color;
  // Splits have a screen of their own. The other fields share one, which learns from fieldName
  // what to edit.
  const open = () =>
    fieldName === 'splitTransactionsAction'
      ? push(RulesSplitsScreenRoute)
      : push(RulesOptionsScreenRoute, { fieldName });

  // An error takes the place of the value and turns the subtitle to the danger colour.
  return (
    <SegwayLink
      title={RULE_FIELD_LABELS[fieldName]}
      titleNumberOfLines={2}
      titleStyle={[Font.medium, { color: content.primary }]}
      subtitle={error ?? (subtitle && upperFirst(subtitle))}
      subtitleStyle={error ? { color: content.danger } : undefined}
      color="content.secondary"
      arrowColor="content.secondary"
      onPress={open}
    />
  );
});
