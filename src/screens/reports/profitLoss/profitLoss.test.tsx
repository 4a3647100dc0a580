/*
 * Checks the path from a business report to the table on screen. One fixture with a household, a
 * losing business and a profitable one goes through the transformation, whose totals and order are
 * compared, and the result is then rendered and pressed. The ids that mark a selected row are
 * tested apart, by building them and parsing them back.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { CategoryGroupType } from '@common/generated/graphql';
import { renderWithApp } from '@test/renderWithApp';
import type { BusinessReport } from '../useBusinessReport';
import { ProfitLossBreakdown } from './ProfitLossBreakdown';
import { transformProfitLossData } from './profitLossData';
import { getProfitLossSelectionId, getScopedProfitLossSelection, parseProfitLossSelectionId } from './selection';

const { INCOME, EXPENSE } = CategoryGroupType;

/**
 * An owner of null makes a household row. The id doubles as the category's name, so the tests can
 * look rows up by it.
 */
const row = (owner: string | null, id: string, groupId: string, type: CategoryGroupType, sum: number) => ({
  groupBy: {
    businessEntity: owner ? { id: owner } : null,
    category: { id, name: id, icon: '', group: { id: groupId, name: groupId, type } },
  },
  summary: { sum },
});
/**
 * Expenses are passed as negative numbers, so savings is a plain addition: 200 + -700 = -500 for
 * the Farm.
 */
const summarize = (id: string | null, sumIncome: number, sumExpense: number) => ({
  businessEntity: id ? { id, name: id, color: null, logoUrl: null } : null,
  summary: { sumIncome, sumExpense, savings: sumIncome + sumExpense },
});

const BUSINESSES = [summarize('Farm', 200, -700), summarize('Shop', 900, -100)];
/**
 * The household rows add up to the household summary: -30 - 600 - 70 = -700. Lamps sums to zero
 * and has to vanish from the lists. The Shop has a summary but no rows, so its figures can come
 * from the summary alone.
 */
const REPORT: BusinessReport = {
  reports: [
    row(null, 'Pay', 'Work', INCOME, 1000),
    row(null, 'Tea', 'Food', EXPENSE, -30),
    row(null, 'Rent', 'Home', EXPENSE, -600),
    row(null, 'Paint', 'Home', EXPENSE, -70),
    row(null, 'Lamps', 'Home', EXPENSE, 0),
    row('Farm', 'Seed', 'Costs', EXPENSE, -700),
    row('Farm', 'Eggs', 'Sales', INCOME, 200),
  ],
  businessEntitySummaries: [summarize(null, 1000, -700), ...BUSINESSES],
};

test('a loss lowers the total income, and stands last', () => {
  // Household income and both net results make 1000 - 500 + 800 = 1300, and the household's own
  // expenses leave 1300 - 700 = 600.
  const data = transformProfitLossData(REPORT, 'both');
  expect(data).toMatchObject({
    totalIncome: 1300,
    personalExpenses: -700,
    netCashFlow: 600,
    isBusinessOnlyView: false,
  });
  expect(data.businessEntities.map(({ name, netIncome }) => [name, netIncome])).toEqual([
    ['Shop', 800],
    ['Farm', -500],
  ]);
  // The order goes by size without the sign: 600, 70, 30.
  expect(data.household.expenseBreakdown.map(({ name }) => name)).toEqual(['Rent', 'Paint', 'Tea']);
  expect(data.household.expenseGroupedBreakdown.map(({ name, amount }) => [name, amount])).toEqual([
    ['Home', -670],
    ['Food', -30],
  ]);
  // In group mode the plain list holds the groups themselves, so the ids are those of groups.
  expect(transformProfitLossData(REPORT, 'group').household.expenseBreakdown.map(({ id }) => id)).toEqual([
    'Home',
    'Food',
  ]);
});

test('with businesses alone, their gross income and their expenses count', () => {
  // Without a household summary the gross figures count: 200 + 900 = 1100 and -700 - 100 = -800,
  // which leaves 300.
  const data = transformProfitLossData({ reports: [], businessEntitySummaries: BUSINESSES }, 'both');
  expect(data).toMatchObject({ totalIncome: 1100, personalExpenses: -800, netCashFlow: 300, isBusinessOnlyView: true });
});

test('a selection marks the rows of its owner only', () => {
  const household = { businessEntityId: null, targetId: '17', selectionType: 'category' } as const;
  const farm = { businessEntityId: '42', targetId: '9', selectionType: 'categoryGroup' } as const;
  expect([household, farm].map(getProfitLossSelectionId)).toEqual([
    'profit-loss:household:category:17',
    'profit-loss:business-entity:42:categoryGroup:9',
  ]);
  expect([household, farm].map(getProfitLossSelectionId).map(parseProfitLossSelectionId)).toEqual([household, farm]);
  expect(getScopedProfitLossSelection(getProfitLossSelectionId(farm), '42')).toEqual({
    id: '9',
    type: 'categoryGroup',
  });
  // The Farm's selection must not mark a row of the household, even where the target id is the
  // same.
  expect(getScopedProfitLossSelection(getProfitLossSelectionId(farm), null)).toBeNull();
});

// In turn: an unknown selection type, an empty business id, a colon inside the target id, and an
// id with another prefix.
test.each([
  'profit-loss:household:merchant:5',
  'profit-loss:business-entity::category:5',
  'profit-loss:household:category:1:2',
  'entity_7_income_3',
])('%s is no row of the table', (id) => expect(parseProfitLossSelectionId(id)).toBeUndefined());

describe('the table', () => {
  const data = transformProfitLossData(REPORT, 'both');

  test('signs results, not expenses, and tells which row was pressed', async () => {
    const onCategoryDrilldown = jest.fn();
    await renderWithApp(<ProfitLossBreakdown data={data} groupMode="both" onCategoryDrilldown={onCategoryDrilldown} />);
    // Total income, the Farm's loss, the household expenses without their minus, and the net cash
    // flow.
    const amounts = ['+$1,300.00', '-$500.00', '$700.00', '+$600.00'];
    for (const amount of amounts) expect(screen.getAllByText(amount)[0]).toBeOnTheScreen();

    // The presses go from the outside in, since a row can be reached only when what holds it is
    // open.
    await fireEvent.press(screen.getByText('Household expenses'));
    await fireEvent.press(screen.getByText('Home'));
    await fireEvent.press(screen.getByText('Paint'));
    expect(onCategoryDrilldown).toHaveBeenCalledWith('Paint', null, 'expense');
  });

  test('shows no amount in privacy mode', async () => {
    await renderWithApp(<ProfitLossBreakdown data={data} groupMode="both" />, {
      state: { persistentUi: { isPrivacyMode: true } },
    });
    expect(screen.getAllByText('$****').length).toBeGreaterThan(3);
    // The fixture's names hold no digits, so a digit on screen would come from a figure that was
    // not masked.
    expect(screen.queryByText(/\d/)).toBeNull();
  });
});
