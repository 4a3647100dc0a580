/*
 * Shows an animated check with fixed texts for an empty review list, and leaves it to the caller
 * what its button opens.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { CheckAnimation } from '@/components/kit/CheckAnimation';
import { Empty } from '@/components/kit/Empty';
import { spacePx } from '@/theme/tokens';
import { TRANSACTIONS } from '@common/copy/transactions';

type Props = { onPressViewAll: () => void; style?: StyleProp<ViewStyle> };

export function NeedsReviewEmpty({ onPressViewAll, style }: Props) {
  // The outer view grows into the free space of its container, and the style passed in applies to
  // it, not to the content inside.
  return (
    <View className="grow" style={style}>
      <Empty
        icon={<CheckAnimation size={72} style={{ marginBottom: spacePx.xl }} />}
        title={TRANSACTIONS.NEEDS_REVIEW_EMPTY_TITLE}
        subtitle={TRANSACTIONS.NEEDS_REVIEW_EMPTY_SUBTITLE}
        buttonTitle="View all transactions"
        onPressButton={onPressViewAll}
      />
    </View>
  );
}
