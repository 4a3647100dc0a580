import { range } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { getCellDateForWeekWithSundayStart, getNumRowsForWeekWithSundayStart } from '@/screens/recurring/weeks';
import { spacePx } from '@/theme/tokens';
import { DateCell } from './DateCell';
import type { DateIcons, HighlightRange } from './reviewMonth';

interface Props {
  startDate: DateTime;
  /** The end of the start's month, if not given. */
  endDate?: DateTime;
  highlightRanges: readonly HighlightRange[];
  dateIcons: DateIcons;
}

const SIDE_SPACING = spacePx.default;
const COLUMNS = range(7);

/** A month with bands over its days. The card's words tell the same, so screen readers pass it by. */
export function CalendarGrid({ startDate, endDate = startDate.endOf('month'), ...marks }: Props) {
  return (
    <View aria-hidden className="gap-2xs" style={{ paddingHorizontal: SIDE_SPACING }}>
      <View className="flex-row">
        {COLUMNS.map((column) => (
          <QelText
            key={column}
            size="xs"
            weight="bold"
            color="secondary"
            numberOfLines={1}
            // A seventh of the width has no room for more.
            maxFontSizeMultiplier={1.1}
            className="flex-1 pb-2xs text-center uppercase"
          >
            {getCellDateForWeekWithSundayStart(startDate, 0, column).toFormat('ccc')}
          </QelText>
        ))}
      </View>
      {range(getNumRowsForWeekWithSundayStart(startDate, endDate)).map((row) => (
        <View key={row} className="flex-row">
          {COLUMNS.map((column) => (
            <DateCell
              key={column}
              {...marks}
              date={getCellDateForWeekWithSundayStart(startDate, row, column)}
              startDate={startDate}
              endDate={endDate}
              isFirstInRow={column === 0}
              isLastInRow={column === COLUMNS.length - 1}
              sideSpacing={SIDE_SPACING}
            />
          ))}
        </View>
      ))}
    </View>
  );
}
