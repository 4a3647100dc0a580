/*
 * Lists rows in a slide-over modal under a header that can dismiss it. Picking a row dismisses the
 * modal and hands the row's own `i` back to the caller. The same number serves as list key and
 * marks the highlighted row, so it must be unique among the rows.
 */
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { ReviewOverlayHeader } from './ReviewOverlayHeader';
import { TooltipDataRow } from './TooltipDataRow';

type ChartTooltipRow = {
  label: string;
  color: string;
  formattedValue: string;
  /** The caller's number for the row, which need not be its position. */
  i: number;
  /**
   * Takes effect only when the screen also gets `onSelectIndex`; otherwise the row is static.
   */
  pressable?: boolean;
};

export type ChartTooltipScreenProps = {
  rows: readonly ChartTooltipRow[];
  /** The `i` of the row to highlight. */
  index?: number;
  onSelectIndex?: (i: number) => void;
};

const Separator = () => <View className="h-px bg-divider-primary" />;

/** The parts of one bar as a list, from which one can be picked. */
export function ChartTooltipScreen({ rows, index, onSelectIndex }: ChartTooltipScreenProps) {
  const { border } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { dismissModal } = useNavigation();

  // The dismissal is started first but not awaited, so the callback must not count on the modal
  // being gone.
  function select(i: number) {
    void dismissModal();
    onSelectIndex?.(i);
  }

  // The bottom inset pads the content rather than the list, so rows scroll under the home
  // indicator while the last one can still be moved clear of it. With no `index`, no row matches
  // and none flashes.
  return (
    <SlideOverModal>
      <ReviewOverlayHeader style={border.bottom.default} />
      <FlatList
        data={rows}
        keyExtractor={({ i }) => String(i)}
        ItemSeparatorComponent={Separator}
        contentContainerStyle={{ paddingBottom: bottom }}
        renderItem={({ item: { label, color, formattedValue, i, pressable } }) => (
          <TooltipDataRow
            title={label}
            color={color}
            formattedValue={formattedValue}
            highlighted={i === index}
            onPress={pressable && onSelectIndex ? () => select(i) : undefined}
          />
        )}
      />
    </SlideOverModal>
  );
}
