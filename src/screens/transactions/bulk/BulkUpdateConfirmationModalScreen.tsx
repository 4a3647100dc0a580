import { useRef, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { countTransactions } from '@common/copy/transactions';
import type { TagLabel } from './bulkSummary';
import { BulkUpdateTagLabels } from './BulkUpdateTagLabels';

type BulkUpdateConfirmationModalScreenProps = {
  count: number;
  /** Values by row label, in the order shown. */
  data: Partial<Record<string, string>>;
  /** Empty when the tags don't change. */
  tags: readonly TagLabel[];
  onPressApply: () => void;
};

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
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  // The button stays pressable while the sheet slides away.
  const isAnswered = useRef(false);

  function close(isApplied: boolean) {
    if (isAnswered.current) return;
    isAnswered.current = true;
    if (isApplied) onPressApply();
    dismissModal();
  }

  return (
    <SlideOverModal
      title="Does this look right?"
      headerLeft={<NavButton small title="Cancel" color="content.secondary" onPress={() => close(false)} />}
      headerRight={<NavButton small title="Apply" color="content.info" onPress={() => close(true)} />}
    >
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
    </SlideOverModal>
  );
}
