import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { Dot } from '@/components/kit/feedback/Dot';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText } from '@/components/qel/QelText';

type LegendGridItem = {
  name: string;
  color: string;
  /** Shown unless both `value` and `formatter` are given, which make the amount count to each new value. */
  formattedValue?: string;
  value?: number;
  formatter?: (value: number) => string;
  pressable?: boolean;
};

type Props = { items: readonly LegendGridItem[]; onItemPress?: (position: number) => void };

function Entry({ name, color, formattedValue, value, formatter }: LegendGridItem) {
  return (
    <>
      <Dot size={12} color={color} style={{ marginTop: 4 }} />
      <View className="shrink gap-2xs">
        <QelText size="sm" numberOfLines={1}>
          {name}
        </QelText>
        {value !== undefined && formatter ? (
          <AnimateNumber value={value} formatter={formatter} style={[Font.small, Font.medium, { lineHeight: 20 }]} />
        ) : (
          <QelText size="sm" weight="medium" className="tabular-nums">
            {formattedValue}
          </QelText>
        )}
      </View>
    </>
  );
}

/** A legend with amounts, two entries to a line. */
export function ChartLegendGrid({ items, onItemPress }: Props) {
  const isSingle = items.length === 1;
  const cell = cn('flex-row gap-xs rounded-md p-xs', isSingle ? 'max-w-full' : 'w-1/2');

  return (
    <View className={cn('w-full flex-row flex-wrap', isSingle && 'justify-center')}>
      {items.map((item, position) =>
        onItemPress && item.pressable !== false ? (
          <Touchable key={item.name} className={cell} onPress={() => onItemPress(position)}>
            <Entry {...item} />
          </Touchable>
        ) : (
          <View key={item.name} className={cell}>
            <Entry {...item} />
          </View>
        ),
      )}
    </View>
  );
}
