/*
 * Runs fixture debts through the series, the trimming and the layout, and checks what comes out.
 * At a rate of 0 the card owes 200 and 100, the loan 900, 600 and 300; the fixture drops the
 * months at zero, so the two debts end on different dates.
 */
import { lightTheme as theme } from '@/theme/Theme';
import { makeDebtAccountProjection } from '../debtPaydown.fixtures';
import { COMPARISON_LINE_DATA_ID, processDebtPaydownTimelineChartData } from './projections';
import { getDrawnRows, layOutTimeline } from './timelineLayout';

const CARD = { id: 'card', displayName: 'Card', principal: 200, rate: 0, payment: 100, months: 2 };
const LOAN = { id: 'loan', displayName: 'Loan', principal: 900, rate: 0, payment: 300, months: 3 };
const debtAccountProjections = [CARD, LOAN].map(makeDebtAccountProjection);
/**
 * Uses the same dates as the fixture, so that the comparison falls into the debts' rows. The month
 * is padded with a fixed 0, which holds for up to nine principals.
 */
const toChart = (principals: number[]) =>
  principals.map((principal, month) => ({ date: `2026-0${month + 1}-15`, principal, total: principal }));

test('the timeline stacks the largest debt first and leaves out what a debt has no value for', () => {
  const { chartData, yDataKeys, hasComparisonData, accountNames } = processDebtPaydownTimelineChartData({
    debtAccountProjections,
    maxDebtPaydownChartDataWithoutAdditionalPayments: toChart([1100, 800, 500, 200]),
    theme,
  });
  expect(yDataKeys).toEqual(['loan', 'card', COMPARISON_LINE_DATA_ID]);
  expect(hasComparisonData).toBe(true);
  expect(accountNames).toMatchObject({ loan: 'Loan', card: 'Card' });
  expect(chartData).toEqual([
    { date: '2026-01-15', loan: 900, card: 200, [COMPARISON_LINE_DATA_ID]: 1100 },
    { date: '2026-02-15', loan: 600, card: 100, [COMPARISON_LINE_DATA_ID]: 800 },
    { date: '2026-03-15', loan: 300, [COMPARISON_LINE_DATA_ID]: 500 },
    { date: '2026-04-15', [COMPARISON_LINE_DATA_ID]: 200 },
  ]);
});

test.each([1, 3])('%d months are drawn from edge to edge, one debt on the other', (months) => {
  const timeline = processDebtPaydownTimelineChartData({ debtAccountProjections, theme });
  const rows = timeline.chartData.slice(0, months);
  const { areas, left, right, toIndex, toX, valueLabels } = layOutTimeline(timeline, rows, 400, 260);
  const [loan, card] = areas.map(({ path }) => path.match(/[\d.]+,[\d.]+/g) ?? []);
  const bottom = valueLabels[0]?.y;
  // An area's path runs along its upper edge from left to right and back along the lower one, so
  // its last point is the lower left corner and point months - 1 the upper right. A lone month is
  // drawn twice, which makes that point 1.
  expect([loan?.at(-1), loan?.[months === 1 ? 1 : months - 1]?.split(',')[0]]).toEqual([
    `${left},${bottom}`,
    `${right}`,
  ]);
  // The card's lower left corner is the loan's upper left, so the bands touch.
  expect(card?.at(-1)).toBe(loan?.[0]);
  expect(toIndex(toX(2))).toBeCloseTo(2);
});

test('a comparison that never comes down ends with the debts', () => {
  const draw = (principals: number[]) =>
    getDrawnRows(
      processDebtPaydownTimelineChartData({
        debtAccountProjections,
        maxDebtPaydownChartDataWithoutAdditionalPayments: toChart(principals),
        theme,
      }),
    ).length;
  // The first comparison ends at 0 and keeps its six months; the second still owes 1600 and is cut
  // after March, the loan's last month.
  expect([draw([1100, 900, 700, 500, 300, 0]), draw([1100, 1200, 1300, 1400, 1500, 1600])]).toEqual([6, 3]);
});

test.each([{ debtAccountProjections: [] }, { isDebtFreeDateBeyondForecastLimit: true }, { hasInsufficientData: true }])(
  'nothing is drawn with %j',
  (options) => {
    const timeline = processDebtPaydownTimelineChartData({ debtAccountProjections, theme, ...options });
    expect(timeline).toMatchObject({ chartData: [], yDataKeys: [], hasComparisonData: false });
  },
);
