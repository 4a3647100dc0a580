/*
 * Renders the cash flow breakdown and the pie chart from the same amounts, and checks that both
 * give Rent the same share even though one category is negative.
 */
import { screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import type { CashFlowEntry } from './breakdown';
import { CashFlowBreakdown } from './components/CashFlowBreakdown';
import type { ReportsGroupDetail } from './tabs/adaptReportsData';
import { ReportsPieChart } from './tabs/ReportsPieChart';

test('each chart tells the same shares, of what was spent before refunds', async () => {
  // Only the positive amounts make up the whole: 300 / (300 + 100) is 75%. Dividing by the net 200
  // would give 150% instead.
  const spent = { Rent: 300, Food: 100, Clothing: -200 };
  const entries = Object.entries(spent).map(([name, value]): CashFlowEntry => ({
    id: name,
    name,
    type: 'expense',
    value,
  }));
  const groups = entries.map(({ id, name, value }) => ({
    entities: { merchant: { id, name } },
    total: value,
  })) as ReportsGroupDetail[];

  await renderWithApp(
    <>
      <CashFlowBreakdown limit={1} entries={entries} groupKey="merchant" filters={{}} empty={null} />
      <ReportsPieChart groups={groups} onPressSlice={() => {}} shareCardTitle="" shareDefaultTitle="" />
    </>,
  );
  expect(await screen.findByText(/\(75\.0%\)/)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: /^Rent.*\$300\.00.*75\.0%$/ })).toBeOnTheScreen();
  // The refund stays out of the whole, yet its own amount is still listed.
  expect(screen.getByText('-$200.00')).toBeOnTheScreen();
});
