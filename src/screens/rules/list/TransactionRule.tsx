/*
 * Draws one rule as a pressable row, with its conditions as the title and its actions as the
 * subtitle.
 */
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { useTheme } from '@/theme/useTheme';
import type { TransactionRule as Rule } from '@common/lib/rules/openRule';
import { getCriteriaTitle } from './getCriteriaTitle';
import { RuleActionSubtitle } from './RuleActionSubtitle';

/** A rule in words. */
export function TransactionRule({ rule, onPress }: { rule: Rule; onPress: () => void }) {
  const { color } = useTheme().variables;
  // The title holds one line per condition, so its line limit is 0, which React Native's text
  // takes as no limit.
  return (
    <SegwayLink
      title={getCriteriaTitle(rule)}
      titleNumberOfLines={0}
      titleStyle={{ color: color.content.primary }}
      subtitle={<RuleActionSubtitle rule={rule} />}
      color="content.secondary"
      arrowColor="content.secondary"
      className="pl-default"
      onPress={onPress}
    />
  );
}
