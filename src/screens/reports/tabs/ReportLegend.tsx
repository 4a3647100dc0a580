/*
 * Draws the legend of a chart as a wrapped list of entries, each a coloured dot beside a label and
 * its figures. A long list starts short, and a button below opens and closes it. The open state
 * lives here, while the selection comes from the parent and can force the list open. Entries
 * respond to a press only where their item brings a handler.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { TextButton } from '@/components/kit/buttons/TextButton';
import { Dot } from '@/components/kit/feedback/Dot';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

interface ReportLegendItem {
  id: string;
  label: string;
  color: string;
  /** Under the label. */
  figures: string;
  /**
   * Without it the entry is a plain view, with no button role and no hover.
   */
  onPress?: () => void;
}

const SHORT_COUNT = 6;

type Props = {
  items: readonly ReportLegendItem[];
  /** The others are dimmed. */
  selectedId?: string;
  /** Lists all at once, as in a picture. */
  isFull?: boolean;
};

function Entry({ label, color, figures }: ReportLegendItem) {
  return (
    <>
      <Dot size={10} color={color} style={{ marginTop: 5 }} />
      <View className="shrink">
        <QelText size="sm" numberOfLines={1}>
          {label}
        </QelText>
        <QelText size="xs" color="secondary" className="tabular-nums">
          {figures}
        </QelText>
      </View>
    </>
  );
}

/** The parts of a chart with their figures, two to a line. */
export function ReportLegend({ items, selectedId, isFull = false }: Props) {
  const [isExpanded, setIsExpanded] = useState(false);
  // Exactly six items need no button; a seventh brings it.
  const canExpand = !isFull && items.length > SHORT_COUNT;
  // Is -1 when nothing is selected or the id is unknown, which counts below as a selection among
  // the first six.
  const selectedIndex = items.findIndex(({ id }) => id === selectedId);
  // A selected entry is never hidden. With 9 items and the one at index 7 selected, all 9 show and
  // the button goes away, since "Show fewer" could have no effect.
  const showsAll = !canExpand || isExpanded || selectedIndex >= SHORT_COUNT;

  return (
    <View className="w-full gap-2xs">
      <View className="w-full flex-row flex-wrap">
        {(showsAll ? items : items.slice(0, SHORT_COUNT)).map((item) => {
          const isSelected = item.id === selectedId;
          // Dims by id alone, so a `selectedId` that matches no item dims every entry.
          const className = cn(
            'w-1/2 flex-row gap-xs rounded-md p-xs',
            selectedId !== undefined && !isSelected && 'opacity-40',
          );
          return item.onPress ? (
            <QelPressable
              key={item.id}
              role="button"
              aria-pressed={isSelected}
              onPress={item.onPress}
              className={cn(className, 'active:bg-background-primary-hover web:hover:bg-background-primary-hover')}
            >
              <Entry {...item} />
            </QelPressable>
          ) : (
            <View key={item.id} className={className}>
              <Entry {...item} />
            </View>
          );
        })}
      </View>
      {canExpand && selectedIndex < SHORT_COUNT && (
        <TextButton onPress={() => setIsExpanded(!isExpanded)} className="px-xs">
          {isExpanded ? 'Show fewer' : `Show all ${items.length}`}
        </TextButton>
      )}
    </View>
  );
}
