import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { useTheme } from '@/theme/useTheme';
import type { TransactionRule as Rule } from '@common/lib/rules/openRule';
import { getCriteriaTitle } from './getCriteriaTitle';
import { RuleActionSubtitle } from './RuleActionSubtitle';

/** A rule in words. */
export function TransactionRule({ rule, onPress }: { rule: Rule; onPress: () => void }) {
  const { color } = useTheme();
  return (
    <SegwayLink
      title={getCriteriaTitle(rule)}
      titleNumberOfLines={0}
      titleStyle={{ color: color.text }}
      subtitle={<RuleActionSubtitle rule={rule} />}
      color="textLight"
      arrowColor="textLight"
      className="pl-default"
      onPress={onPress}
    />
  );
}
