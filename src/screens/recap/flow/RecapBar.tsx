/*
 * Draws the bar above the recap in one of two forms: a row of progress segments when there are
 * pages, or a heading when there are none. The caller owns the page number and handles going back,
 * while closing is done here through navigation.
 */
import { noop, range } from 'es-toolkit';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QelText } from '@/components/qel/QelText';
import { BarIconButton } from '@/navigation/bars/BarIconButton';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { RECAP } from '@common/copy/recap';
import { FadeInOutBackButton } from './FadeInOutBackButton';

interface Props {
  /** Counted from 0. Without pages the bar shows the title instead. */
  page?: number;
  /**
   * The default of 0 is what selects the heading.
   */
  pageCount?: number;
  /**
   * May be left out where `page` stays 0, because the back button is hidden there.
   */
  onPressBack?: () => void;
}

/** The top of the flow: back, how far the reader has come, and the way out. */
export function RecapBar({ page = 0, pageCount = 0, onPressBack = noop }: Props) {
  // The bar pads itself by the safe area, so its row starts below the status bar.
  const { top } = useSafeAreaInsets();
  const { dismissModal } = useNavigation();
  // With `page` 1 of 4, the label reads "Page 2 of 4", segments 0 and 1 are filled, and the back
  // button shows.
  return (
    <View style={{ paddingTop: top }}>
      <View className="h-14 flex-row items-center gap-default pr-2xs pl-default">
        <FadeInOutBackButton isVisible={page > 0} onPress={onPressBack} />
        {pageCount > 0 ? (
          <View
            role="progressbar"
            aria-label={`Page ${page + 1} of ${pageCount}`}
            className="mx-auto max-w-60 flex-1 flex-row gap-2xs"
          >
            {range(pageCount).map((index) => (
              <View
                key={index}
                className={cn('h-1 flex-1 rounded-pill', index <= page ? 'bg-content-brand' : 'bg-background-tertiary')}
              />
            ))}
          </View>
        ) : (
          <QelText role="heading" aria-level={1} size="lg" weight="medium" className="flex-1 text-center">
            {RECAP.OPT_IN.TITLE}
          </QelText>
        )}
        <BarIconButton icon="x" onPress={dismissModal} />
      </View>
    </View>
  );
}
