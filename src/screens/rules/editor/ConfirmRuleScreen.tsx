/*
 * Lists the parts of a rule for a last look before it is saved. If existing transactions would be
 * affected, a switch offers to change them too, and the confirmation hands its position to
 * onConfirm. The screen saves nothing itself.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InputRow } from '@/components/forms/InputRow';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { ConfirmSheet } from '@/components/kit/overlays/ConfirmSheet';
import { QelText } from '@/components/qel/QelText';
import { countTransactions } from '@common/copy/transactions';

type Props = {
  /** The parts of the rule by their labels. */
  summary: Record<string, string>;
  /** How many existing transactions the rule would change. */
  count: number;
  /**
   * Gets false when the count is 0, since the switch isn't shown then and can't have been turned
   * on.
   */
  onConfirm: (applyToExistingTransactions: boolean) => void;
};

export function ConfirmRuleScreen({ summary, count, onConfirm }: Props) {
  const { bottom } = useSafeAreaInsets();
  // Starts off, so that overwriting existing transactions takes a deliberate choice.
  const [isApplied, setIsApplied] = useState(false);

  // In the switch's title, replace with a string changes the first space alone: "42 transactions"
  // becomes "42 existing transactions".
  return (
    <ConfirmSheet title="Does this look right?" action="Save" onConfirm={() => onConfirm(isApplied)}>
      <ScrollView contentContainerStyle={{ paddingBottom: bottom }}>
        {Object.entries(summary).map(([label, value]) => (
          <View key={label} className="flex-row items-baseline gap-default border-b border-divider-primary px-xl py-lg">
            <QelText size="sm" weight="medium" color="secondary" className="max-w-1/2">
              {label}
            </QelText>
            <QelText className="flex-1 text-right">{value}</QelText>
          </View>
        ))}
        {count > 0 && (
          <InputRow.Switch
            title={`Also change ${countTransactions(count).replace(' ', ' existing ')}`}
            description="This overwrites what was edited by hand, and can’t be undone."
            value={isApplied}
            onChange={setIsApplied}
          />
        )}
      </ScrollView>
    </ConfirmSheet>
  );
}
