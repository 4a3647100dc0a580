import { compact } from 'es-toolkit';
import { View } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import { toggledProps } from '@/platform/inputProps';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';
import { TextButton } from '@/components/kit/buttons/TextButton';
import { Dot } from '@/components/kit/feedback/Dot';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { ChartTooltipScreenRoute } from '../../routes';
import { useIsChartPreview } from '../ChartContext';

type LegendGridItem = {
  /** Its name, unless two may have the same. */
  id?: string;
  name: string;
  color: string;
  /** Shown unless both `value` and `formatter` are given, which make the amount count to each new value. */
  formattedValue?: string;
  value?: number;
  formatter?: (value: number) => string;
  /** Of the whole, beside the value. */
  share?: string;
  pressable?: boolean;
};

type Props = {
  items: readonly LegendGridItem[];
  /** The others are dimmed. */
  selectedId?: string;
  onItemPress?: (position: number) => void;
};

const SHORT_COUNT = 6;

function Entry({ name, color, formattedValue, value, formatter, share }: LegendGridItem) {
  return (
    <>
      <Dot size={12} color={color} style={{ marginTop: 4 }} />
      <View className="shrink gap-2xs">
        <QelText size="sm" numberOfLines={1}>
          {name}
        </QelText>
        <View className="flex-row flex-wrap items-baseline gap-x-2xs">
          {value !== undefined && formatter ? (
            <AnimateNumber value={value} formatter={formatter} style={[Font.small, Font.medium, { lineHeight: 20 }]} />
          ) : (
            !!formattedValue && (
              <QelText size="sm" weight="medium" className="tabular-nums">
                {formattedValue}
              </QelText>
            )
          )}
          {!!share && (
            <QelText size="xs" color="secondary" className="tabular-nums">
              {share}
            </QelText>
          )}
        </View>
      </View>
    </>
  );
}

/**
 * A legend with amounts, two entries to a line. Of many it shows the first few, and opens a list of all to choose from. A
 * picture to share has them all.
 */
export function ChartLegendGrid({ items, selectedId, onItemPress }: Props) {
  const { showModal } = useNavigation();
  const isPreview = useIsChartPreview();

  const entries = items.map((item, position) => ({
    ...item,
    id: item.id ?? item.name,
    position,
    pressable: Boolean(onItemPress) && item.pressable !== false,
  }));
  const selected = entries.find(({ id }) => id === selectedId);
  const isShort = !isPreview && entries.length > SHORT_COUNT;
  const first = isShort ? entries.slice(0, SHORT_COUNT) : entries;
  // One that was chosen further down takes the last place, so that the chart keeps its height.
  const shown = selected && !first.includes(selected) ? [...first.slice(0, -1), selected] : first;

  const showAll = () =>
    showModal(ChartTooltipScreenRoute, {
      index: selected?.position,
      onSelectIndex: onItemPress,
      rows: entries.map(({ position, name, color, formattedValue, value, formatter, share, pressable }) => {
        const amount = value !== undefined && formatter ? formatter(value) : formattedValue;
        return { i: position, label: name, color, formattedValue: compact([amount, share]).join(' · '), pressable };
      }),
    });

  const isSingle = entries.length === 1;
  return (
    // Its entries begin where the text around it does, and their padding reaches beyond.
    <View className="-mx-xs gap-2xs">
      <View className={cn('flex-row flex-wrap', isSingle && 'justify-center')}>
        {shown.map((entry, place) => {
          const { id, position, pressable } = entry;
          const className = cn(
            'flex-row gap-xs rounded-md py-xs pr-2xs pl-xs',
            isSingle ? 'max-w-full' : 'w-1/2',
            selectedId !== undefined && id !== selectedId && 'opacity-40',
          );
          // The key is the place, so that the keyboard's focus stays when an entry gives way to another.
          return pressable ? (
            <QelPressable
              key={place}
              {...toggledProps(id === selectedId)}
              onPress={() => onItemPress?.(position)}
              className={cn(className, 'active:bg-background-primary-hover web:hover:bg-background-primary-hover')}
            >
              <Entry key={id} {...entry} />
            </QelPressable>
          ) : (
            <View key={place} className={className}>
              <Entry key={id} {...entry} />
            </View>
          );
        })}
      </View>
      {isShort && (
        <View className="px-xs">
          <TextButton onPress={showAll}>Show all {entries.length}</TextButton>
        </View>
      )}
    </View>
  );
}
