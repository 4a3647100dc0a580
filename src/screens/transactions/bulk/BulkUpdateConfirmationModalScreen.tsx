/*
 * Shows the changes of a bulk edit as rows of label and value, for a last look before they are
 * applied. The caller has already turned ids into text, so the rows are drawn as they come. Tags
 * follow in a row of their own, since removed ones are styled differently from the rest. The
 * component keeps no state and leaves the applying to `onPressApply`.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { ConfirmSheet } from '@/components/kit/overlays/ConfirmSheet';
import { QelText } from '@/components/qel/QelText';
import { countTransactions } from '@common/copy/transactions';
import type { TagLabel } from './bulkSummary';
import { BulkUpdateTagLabels } from './BulkUpdateTagLabels';

type BulkUpdateConfirmationModalScreenProps = {
  /**
   * The number of transactions that will change, not the number of changes.
   */
  count: number;
  /** Values by row label, in the order shown. */
  data: Partial<Record<string, string>>;
  /** Empty when the tags don't change. */
  tags: readonly TagLabel[];
  /**
   * Submits the bulk form from which the sheet was opened.
   */
  onPressApply: () => void;
};

/**
 * Puts the label first; children that should fill the rest of the line bring their own `flex-1`.
 */
function Row({ label, children }: PropsWithChildren<{ label: string }>) {
  return (
    <View className="flex-row items-baseline gap-default border-t border-divider-primary px-xl py-lg">
      <QelText size="sm" weight="medium" color="secondary">
        {label}
      </QelText>
      {children}
    </View>
  );
}

export function BulkUpdateConfirmationModalScreen({
  count,
  data,
  tags,
  onPressApply,
}: BulkUpdateConfirmationModalScreenProps) {
  // Added as padding inside the scrolled content, so that the last row can be scrolled clear of
  // the bottom inset.
  const { bottom } = useSafeAreaInsets();

  return (
    <ConfirmSheet title="Does this look right?" action="Apply" onConfirm={onPressApply}>
      <ScrollView contentContainerStyle={{ paddingBottom: bottom }}>
        <QelText className="p-xl">
          {'Confirm this looks right to you, you will be applying the following changes to '}
          <QelText weight="medium">{countTransactions(count)}</QelText>.
        </QelText>
        {Object.entries(data).map(([label, value]) => (
          <Row key={label} label={label}>
            <QelText className="flex-1 text-right">{value}</QelText>
          </Row>
        ))}
        {tags.length > 0 && (
          <Row label="Tags">
            <BulkUpdateTagLabels data={tags} />
          </Row>
        )}
      </ScrollView>
    </ConfirmSheet>
  );
}
