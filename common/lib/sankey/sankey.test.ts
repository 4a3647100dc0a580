/*
 * Checks the links and node sizes of the household flow and of the flow through businesses, using
 * small sets of rows whose sums can be followed by hand. Both builders' results go through `draw`,
 * which reduces them to sizes by id and one line of text per link. Links are compared as arrays,
 * so their order counts as well as their amounts. A last table checks which owner a node id
 * belongs to.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import { adaptBusinessEntitySankeyData, type BusinessEntityBreakdown } from './businessEntitySankey';
import { getBusinessEntityNodeGroupKey } from './businessEntityNodes';
import { buildCashFlowSankey, type CashFlowSankeyRow, type SankeyGroupMode } from './cashFlowSankey';
import type { SankeyLinkData, SankeyNodeData } from './sankeyData';

const { INCOME, EXPENSE } = CategoryGroupType;
const COLORS = { green: 'green', red: 'red', blue: 'blue' };

/**
 * The name equals the id, so a label in an expectation can be traced straight to its category.
 */
const group = (id: string, type: CategoryGroupType) => ({ id, name: id, type });
const category = (id: string, groupId: string, type: CategoryGroupType) => ({
  category: { id, name: id, icon: '*', group: group(groupId, type) },
});

/**
 * Nodes become an object, so their order is not checked, while links stay a list. Labels and
 * colours are lost here and need checks on the nodes themselves.
 */
const draw = ({ nodes, links }: { nodes: SankeyNodeData[]; links: SankeyLinkData[] }) => ({
  nodes: Object.fromEntries(nodes.map(({ id, value }) => [id, value])),
  links: links.map(({ source, target, value }) => `${source} > ${target} ${value}`),
});

describe('the flow of a household', () => {
  const row = (id: string, groupId: string, type: CategoryGroupType, amount: number): CashFlowSankeyRow => ({
    ...category(id, groupId, type),
    categoryGroup: group(groupId, type),
    amount,
  });
  // By category, "home" splits into 700.1 going out and 50.1 coming in. By group its three rows
  // are netted first: -600 - 100.1 + 50.1 = -650, one outflow.
  const rows = [
    row('pay', 'work', INCOME, 1000),
    row('rent', 'home', EXPENSE, -600),
    row('tools', 'home', EXPENSE, -100.1),
    // Sent back more than was bought.
    row('lamps', 'home', EXPENSE, 50.1),
  ];
  // Matches the rows: 1000 - 650 = 350. The builder takes this figure as given and does not derive
  // it.
  const summary = { savings: 350 };

  test.each<[SankeyGroupMode, string[]]>([
    [
      'both',
      [
        'pay > work_INFLOW 1000',
        'work_INFLOW > income 1000',
        'income > home_OUTFLOW 700.1',
        'home_OUTFLOW > rent 600',
        'home_OUTFLOW > tools 100.1',
        'lamps > home_INFLOW 50.1',
        'home_INFLOW > income 50.1',
        'income > savings 350',
      ],
    ],
    ['group', ['work_INFLOW > income 1000', 'income > home_OUTFLOW 650', 'income > savings 350']],
    [
      'category',
      ['pay > income 1000', 'income > rent 600', 'income > tools 100.1', 'lamps > income 50.1', 'income > savings 350'],
    ],
  ])('by %s', (groupMode, links) => {
    expect(draw(buildCashFlowSankey({ rows, summary, groupMode })).links).toEqual(links);
  });

  test('the middle is as large as its larger side, and what is missing comes from savings or credit', () => {
    // 1000 from pay and 50.1 from lamps come in, against 700.1 going out. The larger side, 1050.1,
    // is the size.
    expect(draw(buildCashFlowSankey({ rows, summary, groupMode: 'category' })).nodes.income).toBe(1050.1);
    // Spending exceeds income by 100, so the income node takes the size of its outgoing side, 600,
    // and the shortfall fills the gap.
    const overspent = {
      rows: [row('pay', 'work', INCOME, 500), row('rent', 'home', EXPENSE, -600)],
      summary: { savings: -100 },
      groupMode: 'category' as const,
    };
    const links = ['pay > income 500', 'income > rent 600'];
    expect(draw(buildCashFlowSankey(overspent))).toEqual({
      nodes: { pay: 500, rent: 600, income: 600, shortfall: 100 },
      links: [...links, 'shortfall > income 100'],
    });
    // Of one account or category alone, nobody can say that.
    expect(draw(buildCashFlowSankey({ ...overspent, isFiltered: true }))).toEqual({
      nodes: { pay: 500, rent: 600, income: 600 },
      links,
    });
    // Without rows the builder returns before it adds the income node, so an empty flow has no
    // lone node in the middle.
    const nothing = { savings: 0 };
    expect(buildCashFlowSankey({ rows: [], summary: nothing, groupMode: 'both' })).toEqual({ nodes: [], links: [] });
  });
});

describe('the flow through businesses', () => {
  // Expenses are passed as negative numbers, so adding them gives the result. Only "shop" brings a
  // colour, which leaves the others to the fallbacks.
  const summarize = (id: string | null, sumIncome: number, sumExpense: number) => ({
    businessEntity: id ? { id, name: id, color: id === 'shop' ? 'teal' : null } : null,
    summary: { sumIncome, sumExpense, savings: sumIncome + sumExpense },
  });
  const sale: BusinessEntityBreakdown = { ...category('sales', 'work', INCOME), amount: 200 };
  // Listed twice for the farm below, to show that equal nodes and links merge: 250 + 250 = 500.
  const stock: BusinessEntityBreakdown = { ...category('stock', 'costs', EXPENSE), amount: -250 };

  test('a profit flows into the household, which pays for a loss', () => {
    const { nodes, links } = adaptBusinessEntitySankeyData(
      new Map([
        ['shop', [{ ...sale, amount: 900 }]],
        ['farm', [sale, stock, stock]],
        [null, [{ ...category('rent', 'home', EXPENSE), amount: -300 }]],
      ]),
      [summarize('shop', 900, 0), summarize('farm', 200, -500), summarize(null, 0, -300)],
      COLORS,
      'both',
    );

    // The order follows the summaries: each business with its income, then its expenses, then its
    // link to the household. The household's own rows and the savings come last.
    expect(draw({ nodes, links }).links).toEqual([
      'entity_shop_income_sales > entity_shop_income_group_work 900',
      'entity_shop_income_group_work > entity_shop 900',
      'entity_shop > household_income 900',
      'entity_farm_income_sales > entity_farm_income_group_work 200',
      'entity_farm_income_group_work > entity_farm 200',
      'entity_farm > entity_farm_expense_group_costs 500',
      'entity_farm_expense_group_costs > entity_farm_expense_stock 500',
      'household_income > entity_farm 300',
      'household_income > household_expense_group_home 300',
      'household_expense_group_home > household_expense_rent 300',
      'household_income > savings 300',
    ]);
    const find = (wanted: string) => nodes.find(({ id }) => id === wanted);
    // The size is the 500 spent, while `rawValue` keeps the signed result, 200 - 500 = -300. Red
    // comes from the loss.
    expect(find('entity_farm')).toMatchObject({ value: 500, rawValue: -300, color: 'red', isLossMaking: true });
    expect(find('entity_shop')).toMatchObject({ value: 900, color: 'teal' });
    expect(find('entity_farm_expense_stock')).toMatchObject({ label: '* stock', value: 500, businessEntityId: 'farm' });
  });

  // The farm lacks 300 and no one earns a profit, so the household's income is raised to 300. The
  // club's 80 - 80 = 0 gives it a node but no link, and the total of -300 leaves no savings node.
  test('the household takes in at least what losses need, and a business without a result has no link to it', () => {
    const { nodes, links } = adaptBusinessEntitySankeyData(
      new Map([[null, [sale]]]),
      [summarize('farm', 200, -500), summarize('club', 80, -80)],
      COLORS,
      'group',
    );
    expect(draw({ nodes, links })).toEqual({
      // Without a summary of its own, the household's rows are left out.
      nodes: { household_income: 300, entity_farm: 500, entity_club: 80 },
      links: ['household_income > entity_farm 300'],
    });
  });

  // Covers an id that ends right after the entity, one with an underscore inside the entity's id,
  // and two without the prefix, which fall back to the household.
  test.each([
    ['entity_7', 'entity_7'],
    ['entity_a_b_income_group_3', 'entity_a_b'],
    ['household_expense_12', 'household'],
    ['savings', 'household'],
  ])('%s belongs to %s', (id, owner) => expect(getBusinessEntityNodeGroupKey(id)).toBe(owner));
});
