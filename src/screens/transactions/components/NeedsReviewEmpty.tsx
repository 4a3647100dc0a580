/*
 * Fills the free height with a tick animation, a message and a button, for when no transaction is
 * left to review. Where the button leads is up to the caller.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { spacePx } from '@/theme/tokens';
import { TRANSACTIONS } from '@common/copy/transactions';

type Props = { onPressViewAll: () => void; style?: StyleProp<ViewStyle> };

/**
 * The caller's `style` goes on the outer view, which grows to take the room its parent has left.
 */
export function NeedsReviewEmpty({ onPressViewAll, style }: Props) {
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
