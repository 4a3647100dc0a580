import { clamp } from 'es-toolkit';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { AnimatedHorizontalBar } from '@/components/charts/bars/AnimatedHorizontalBar';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatMoney } from '@/lib/privacy/formatCurrency';
import { formatPercent } from '@/lib/privacy/formatNumbers';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { resolveColor, rgba, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import type { CashFlowType } from '../breakdown';

/** A row's bar never touches the right edge, where it would read as a filled row. */
const LONGEST_BAR = 0.985;

interface Props {
  title: string;
  icon?: string;
  logoUrl?: string;
  /** In the direction of `type`. */
  amount?: number;
  /** The share that stands beside the amount. */
  percent?: number;
  showPercent?: boolean;
  /** The share of the row that the bar fills. */
  barPercent?: number;
  /** By default that of the type, or of the other one when the amount is negative. */
  barColor?: ColorName;
  amountSuffix?: string;
  type: CashFlowType;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

const getBarColorName = (type: CashFlowType, isInverted = false) =>
  (type === 'income') === isInverted ? 'red9' : 'green9';

function getAmountColor(amount: number, type: CashFlowType) {
  if (amount >= 0) return 'primary';
  return type === 'expense' ? 'success' : 'danger';
}

/** One row of a ranking: its bar lies behind its texts. */
export function SpendingBarRow({
  title,
  icon,
  logoUrl,
  amount = 0,
  percent = 0,
  showPercent = true,
  barPercent = 0,
  type,
  barColor = getBarColorName(type, amount < 0),
  amountSuffix,
  onPress,
  style,
}: Props) {
  const color = resolveColor(barColor, useTheme());
  return (
    <QelPressable
      onPress={onPress}
      className="h-11 flex-row items-center gap-xs rounded-sm px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      style={style}
    >
      <AnimatedHorizontalBar
        barPercent={clamp(barPercent || 0, 0, LONGEST_BAR)}
        style={{
          position: 'absolute',
          left: 0,
          top: 2,
          bottom: 2,
          minWidth: amount < 0 ? 0 : 8,
          borderTopRightRadius: 8,
          borderBottomRightRadius: 8,
          backgroundColor: rgba(color, 0.25),
        }}
      />
      {!!logoUrl && <MerchantLogo url={logoUrl} size={24} />}
      {!!icon && (
        <QelText className="shrink-0" style={{ width: 26 }}>
          {icon}
        </QelText>
      )}
      <QelText numberOfLines={1} className="shrink">
        {title}
      </QelText>
      <View className="ml-auto shrink-0 flex-row items-baseline gap-2xs">
        <QelText weight="medium" color={getAmountColor(amount, type)} className="tabular-nums">
          {formatMoney(amount, { decimalCount: 0, invertNegative: type === 'expense' })}
        </QelText>
        {showPercent && (
          <QelText size="sm" className="tabular-nums">
            ({formatPercent(percent)})
          </QelText>
        )}
        {!!amountSuffix && (
          <QelText size="sm" color="secondary">
            {amountSuffix}
          </QelText>
        )}
      </View>
    </QelPressable>
  );
}
