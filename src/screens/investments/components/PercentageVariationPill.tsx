/*
 * Draws a price change as a small coloured pill. The sign of the value picks one of three looks,
 * which bundle the spoken word, the colours and the arrow, and the figure itself is formatted
 * without its sign.
 */
import { View } from 'react-native';
import type { Maybe } from '@common/lib/guards';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { resolveColor } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { NEGATIVE_AMOUNT_INDICATOR_ICON, POSITIVE_AMOUNT_INDICATOR_ICON } from './amountIndicators';

const UP = { word: 'Up', fill: 'green3', ink: 'content.success', icon: POSITIVE_AMOUNT_INDICATOR_ICON } as const;
const DOWN = { word: 'Down', fill: 'red3', ink: 'content.danger', icon: NEGATIVE_AMOUNT_INDICATOR_ICON } as const;
/**
 * Has no icon, so an unchanged price shows no arrow even when hideIcon is off.
 */
const EQUAL = { word: 'Unchanged', fill: 'background.page', ink: 'content.primary', icon: undefined } as const;

interface Props {
  /** 1.5 means 1.5%. */
  value: Maybe<number>;
  hideIcon?: boolean;
}

/** How far a price has moved. Without the arrow, a minus tells a fall to whoever doesn't see its colour. */
export function PercentageVariationPill({ value, hideIcon }: Props) {
  const theme = useTheme();
  // A missing value counts as 0 and therefore reads as unchanged, 0.00%.
  const percent = value ?? 0;
  const moved = percent > 0 ? UP : DOWN;
  // Zero has to be singled out here, because moved is DOWN for anything that isn't above 0.
  const { word, fill, ink, icon } = percent === 0 ? EQUAL : moved;
  // For -1.5 this is 1.50%: the pill shows it beside a down arrow, or as -1.50% with hideIcon. The
  // label for screen readers is 'Down 1.50%' in both cases.
  const text = `${Math.abs(percent).toFixed(2)}%`;

  return (
    <View
      accessible
      role="img"
      aria-label={`${word} ${text}`}
      className="min-w-15 flex-row items-center justify-center gap-3xs rounded-pill px-xs py-3xs"
      style={{ backgroundColor: resolveColor(fill, theme) }}
    >
      {icon && !hideIcon && <Icon name={icon} size={14} color={ink} />}
      <QelText
        size="xs"
        weight="bold"
        numberOfLines={1}
        ellipsizeMode="clip"
        className="tabular-nums"
        style={{ color: resolveColor(ink, theme), letterSpacing: 0.8 }}
      >
        {hideIcon && percent < 0 ? `-${text}` : text}
      </QelText>
    </View>
  );
}
