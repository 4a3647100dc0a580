/*
 * Shows a title above a formatted balance, and lets a parent replace both for a while through a
 * ref. The replacement lives in this component's own state, so a drag can update it many times
 * without drawing the parent again. It wins over the props until `reset` is called, even if the
 * props change meanwhile.
 */
import { useImperativeHandle, useState, type ReactNode, type Ref } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';

export interface AccountBalanceHeaderHandle {
  /** Made for every move of a drag: nothing but the header is drawn again. */
  setBalance: (amount: number, title?: string) => void;
  /** Goes back to what the props give. */
  reset: () => void;
}

interface Props {
  title?: ReactNode;
  balance: number;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  balanceStyle?: StyleProp<TextStyle>;
  ref?: Ref<AccountBalanceHeaderHandle>;
}

export function AccountBalanceHeader({ title, balance, style, titleStyle, balanceStyle, ref }: Props) {
  // Undefined means that nothing is being dragged and the props are shown.
  const [scrubbed, setScrubbed] = useState<{ amount: number; title?: string }>();
  // The empty dependency list is enough because a state setter keeps its identity, so the parent
  // holds one handle throughout.
  useImperativeHandle(
    ref,
    () => ({ setBalance: (amount, title) => setScrubbed({ amount, title }), reset: () => setScrubbed(undefined) }),
    [],
  );
  // A drag that gives no title keeps the one from the props. The amount below falls back in the
  // same way, and since `??` passes over only null and undefined, a dragged amount of 0 is shown
  // as 0 and not as the balance.
  const shownTitle = scrubbed?.title ?? title;

  return (
    <View className="px-gutter" style={style}>
      {typeof shownTitle === 'string' ? (
        <QelText size="sm" weight="medium" color="secondary" style={titleStyle}>
          {shownTitle}
        </QelText>
      ) : (
        shownTitle
      )}
      <QelText
        testID="balance-header"
        size="2xl"
        weight="medium"
        numberOfLines={1}
        className="tabular-nums"
        style={balanceStyle}
      >
        {formatCurrency(scrubbed?.amount ?? balance)}
      </QelText>
    </View>
  );
}
