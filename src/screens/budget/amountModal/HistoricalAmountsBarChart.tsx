/*
 * Draws one bar for each month of the history and hands a pressed bar's sum to setAmount. Until
 * there is something to draw, a box of the same height holds a spinner or a line of text, so the
 * layout around it doesn't jump.
 */
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { BarChart } from './BarChart';
import { useCategoryOrGroupHistoricalAmounts } from './useCategoryOrGroupHistoricalAmounts';

type Props = {
  categoryId: string;
  isIncome: boolean;
  isGroup: boolean;
  height?: number;
  /** Gets the amount of a pressed month. */
  setAmount: (amount: number) => void;
};

/** What was spent or earned in each of the last whole months. */
export function HistoricalAmountsBarChart({ height = 140, setAmount, ...subject }: Props) {
  const { data, isLoadingInitialData, error } = useCategoryOrGroupHistoricalAmounts(subject);
  // This is also true of an empty list, so loading, a failure and months without money all end
  // here. One month other than 0 is enough for the chart, even if an error is set.
  if (data.every(({ sum }) => sum === 0)) {
    return (
      <QelView className="items-center justify-center" style={{ height }}>
        {isLoadingInitialData ? (
          <QelSpinner />
        ) : (
          <QelText size="sm" color="secondary">
            {error ? "The history couldn't be loaded." : 'No transactions in these months.'}
          </QelText>
        )}
      </QelView>
    );
  }
  // The chart needs a width in numbers, so it waits for the measured layout.
  return (
    <MeasureView style={{ height }}>
      {(layout) =>
        !!layout && (
          <BarChart
            data={data}
            barColor={subject.isIncome ? 'green9' : 'red9'}
            width={layout.width}
            height={height}
            xAxisDataKey="month"
            yAxisDataKey="sum"
            onBarPress={({ sum }) => setAmount(sum)}
          />
        )
      }
    </MeasureView>
  );
}
