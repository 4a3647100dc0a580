/*
 * Draws the selection bar's content: the number chosen, which screen readers announce as it
 * changes, and a button that hands over to `onEdit`. At zero it asks for a choice and the button
 * is disabled.
 */
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { formatThousands } from '@common/lib/numbers';

type Props = { count: number; onEdit: () => void };

export function TransactionBulkUpdateOverlay({ count, onEdit }: Props) {
  return (
    <View className="flex-row items-center justify-between gap-default">
      <QelText weight="medium" aria-live="polite">
        {count > 0 ? `${formatThousands(count)} selected` : 'Select transactions'}
      </QelText>
      <QelButton variant="primary" size="md" className="min-w-24" disabled={count <= 0} onPress={() => onEdit()}>
        Edit
      </QelButton>
    </View>
  );
}
