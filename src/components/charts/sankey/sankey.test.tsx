/*
 * Checks the chart from its layout up to the full screen, using the two fixture diagrams. Most
 * tests go through `layOut`, which computes the nodes, cuts the diagram into pages and offers a
 * lookup by id. The page tests rely on sizes that follow from one screen width, set once at the
 * top. The last test renders the real screen and looks for its buttons and link ids.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { countSankeyColumns } from '@common/lib/sankey/sankeyData';
import { lightTheme } from '@/theme/Theme';
import { renderWithApp } from '@test/renderWithApp';
import { computeSankeyLayout, type SankeyInput } from './computeSankeyLayout';
import { getCenterY, getColumns } from './graph';
import { getHitTargets } from './hitTargets';
import { getNodeTexts } from './nodeTexts';
import {
  getNearestPage,
  getSankeyColumnLayout,
  getSankeyDiagramHeight,
  getSankeyPageHeight,
  getSankeyPages,
  isNodeVisibleOnPage,
  PEEK_WIDTH,
} from './pages';
import { businessSankey, cashFlowSankey } from './sankey.fixtures';
import { SankeyChartScreen } from './SankeyChartScreen';
import { TEXT_GAP } from './SankeyNodeMobile';

/**
 * Five columns on a screen 390 wide give 4 pages of 390 - 2 * 16 = 358, so 1432 in total. The
 * business fixture is laid out at this same width.
 */
const { numPages, pageWidth, totalWidth } = getSankeyColumnLayout(5, 390);
const compute = (input: SankeyInput) =>
  computeSankeyLayout({ ...input, totalWidth, diagramHeight: 487, theme: lightTheme });

/**
 * A layout of null becomes an empty list here, and the lookup then throws with the id, so a failed
 * layout does not pass unnoticed.
 */
function layOut(input: SankeyInput = cashFlowSankey) {
  const nodes = compute(input)?.nodes ?? [];
  function node(id: string) {
    const found = nodes.find((candidate) => candidate.id === id);
    if (!found) throw new Error(`No node ${id}`);
    return found;
  }
  return { nodes, node, pages: getSankeyPages(numPages, pageWidth, getSankeyDiagramHeight(nodes), totalWidth) };
}

describe('the layout', () => {
  test('works on a copy', () => {
    // The layout writes positions and shares onto nodes. Were those the fixture's own objects, one
    // test's results would leak into the next.
    const before = JSON.stringify(cashFlowSankey);
    expect(layOut().node('income').label).toBe('');
    expect(JSON.stringify(cashFlowSankey)).toBe(before);
  });

  test('savings stand beside the expense groups and leave the income first', () => {
    const { node } = layOut();
    expect(node('savings').x0).toBe(node('housing_OUTFLOW').x0);
    // The links are sorted by the height of their targets, so this order also says that Savings
    // stands above the groups.
    expect(node('income').sourceLinks.map(({ target }) => target.label)).toEqual([
      'Savings',
      'Housing',
      'Food & Dining',
      'Transport',
    ]);
  });

  test('groups take colours in turn, and their categories inherit them', () => {
    const { node } = layOut();
    // Rent, Groceries and Transit show the colours of Housing, Food & Dining and Transport. The
    // income side starts again at the same first colour, hence pink twice.
    const { pink9, yellow9, orange9, green9 } = lightTheme.color;
    const colors = ['paycheck', 'rent', 'groceries', 'transit', 'savings'].map((id) => node(id).color);
    expect(colors).toEqual([pink9, pink9, yellow9, orange9, green9]);
  });

  test('leaves room for the texts of small nodes, and the bands follow them', () => {
    const { nodes, node } = layOut();
    for (const column of getColumns(nodes)) {
      // The -20 stands for an imaginary node above the column, so the first centre must be at
      // least 20 from the top, the reach of its text. The limit of 39.99 instead of 40 allows for
      // rounding.
      const centers = [-20, ...column.map(getCenterY)];
      centers.slice(1).forEach((center, index) => expect(center - centers[index]!).toBeGreaterThan(39.99));
    }
    // Transit has a single incoming band, which must end at the node's middle. It would miss it if
    // the bands kept their positions from before the spacing.
    expect(node('transit').targetLinks[0]?.y1).toBeCloseTo(getCenterY(node('transit')));
    expect(getSankeyDiagramHeight(nodes)).toBeGreaterThan(getCenterY(node('transit')) + 10);
  });

  test('a business keeps its own band above the household, and its own shares', () => {
    const { node } = layOut(businessSankey);
    expect(node('household_income_pay').y0).toBeGreaterThan(node('entity_1').y1);
    // Both start at the same height although they are in different columns, because a group's top
    // is taken from the lowest node of all columns.
    expect(node('household_income').y0).toBe(node('household_income_pay').y0);
    // The share is measured against the fullest column of the business, 1500, and not against the
    // household's 5100.
    expect(node('entity_1_expense_clay').percent).toBeCloseTo(400 / 1500);
  });

  test('where the texts of two business columns face each other, the gap has room for both', () => {
    const [first, second, third, fourth] = getColumns(layOut(businessSankey).nodes).map(([node]) => node?.x0 ?? 0);
    // Four columns take four steps: one, then two for the gap in the middle, then one.
    expect(third! - second!).toBeCloseTo(2 * (second! - first!));
    expect(fourth! - third!).toBeCloseTo(second! - first!);
  });

  // The nodes stay the same and only the links change. The circle comes from leading Rent back to
  // Paycheck, where its own chain begins.
  test.each([
    ['no links', []],
    ['an unknown id', [{ source: 'paycheck', target: 'nowhere', value: 1 }]],
    ['a circle', [...cashFlowSankey.links, { source: 'rent', target: 'paycheck', value: 1 }]],
    ['nothing flowing', [{ source: 'paycheck', target: 'rent', value: 0 }]],
  ])('%s is no graph', (_, links) => {
    expect(compute({ nodes: cashFlowSankey.nodes, links })).toBeNull();
  });

  test('columns are counted along the longest chain', () => {
    expect([cashFlowSankey.links, businessSankey.links, []].map(countSankeyColumns)).toEqual([5, 4, 0]);
  });
});

describe('pages', () => {
  test('each node is on exactly one; on an edge, the earlier', () => {
    const { nodes, pages } = layOut();
    const pagesOfColumns = getColumns(nodes).map(([first]) =>
      pages.filter(({ viewBox }) => first && isNodeVisibleOnPage(first, viewBox)).map(({ pageIndex }) => pageIndex),
    );
    // Pages meet at multiples of 358, so the diagram's middle, 716, is the edge between the second
    // and third. Half a point is taken off a centre before comparing, which gives one that lies
    // there to the earlier page.
    expect(pagesOfColumns).toEqual([[0], [1], [1], [2], [3]]);
  });

  test('the texts of a neighbour stay out of the strip in which it shows', () => {
    const { nodes } = layOut();
    const [, second, , fourth] = getColumns(nodes).map(([first]) => first);
    // The first page shows up to 358 + 16 = 374, and the last begins at 3 * 358 - 16 = 1058. Texts
    // must start beyond the one and end before the other. The fallbacks of 0 and Infinity make a
    // missing node fail.
    expect((second?.x1 ?? 0) + TEXT_GAP).toBeGreaterThanOrEqual(pageWidth + PEEK_WIDTH);
    expect((fourth?.x0 ?? Infinity) - TEXT_GAP).toBeLessThanOrEqual(3 * pageWidth - PEEK_WIDTH);
  });

  test('a page is as tall as what it shows', () => {
    const { nodes, pages } = layOut();
    const heights = pages.map(({ viewBox }) => getSankeyPageHeight(nodes, viewBox));
    // The first page has two sources to show, the last has five categories.
    expect(heights[0]).toBeLessThan(heights[3]!);
    expect(Math.max(...heights)).toBe(getSankeyDiagramHeight(nodes));
  });

  test('midway between two, the earlier is active', () => {
    // At 171 both offsets are 171 away and the first match wins; at 172 the distances are 172 and
    // 170.
    expect([171, 172].map((x) => getNearestPage([0, 342], x))).toEqual([0, 1]);
  });

  test('the tap targets of a column leave no gap', () => {
    const { nodes, pages } = layOut();
    const { viewBox } = pages[3]!;
    const targets = getHitTargets(nodes, viewBox, totalWidth);
    // Shifts the bottoms by one place, so that each target's top is compared with the bottom
    // before it. The first must start at 0 and the last must end at the page's height.
    const bottoms = [0, ...targets.map(({ y, height }) => y + height)];
    expect([...targets.map(({ y }) => y), viewBox.height]).toEqual(
      bottoms.map((bottom): unknown => expect.closeTo(bottom)),
    );
  });
});

// Rent is 1800 of 6200, or 29.03%. The business reads 100.00% because it is the whole of its own
// fullest column.
test.each([
  ['rent', cashFlowSankey, false, ['🏠 Rent', '$1,800.00 (29.03%)']],
  ['rent', cashFlowSankey, true, ['🏠 Rent', '29.03%']],
  ['income', cashFlowSankey, false, []],
  ['entity_1', businessSankey, false, ['Marsh Pottery', '$1,500.00', 'Net profit', '$1,100.00']],
  ['entity_1', businessSankey, true, ['Marsh Pottery', '100.00%']],
  ['entity_1_income_sales', businessSankey, false, ['🏺 Sales', '$1,500.00']],
])('the texts of %s (case %#)', (id, input, hideAmounts, lines) => {
  expect(Object.values(getNodeTexts(layOut(input).node(id), hideAmounts)).filter(Boolean)).toEqual(lines);
});

test('the full screen has a button for each node, and no two pages share an id', async () => {
  const { close } = await renderWithApp(<SankeyChartScreen {...cashFlowSankey} />);
  expect(screen.getByRole('button', { name: 'Savings, $3,300.00 (53.23%)' })).toBeOnTheScreen();

  // `match` gives null when nothing is found, and the empty list then fails the count. The set
  // drops repeated names, so a shared one would lower it.
  const ids = JSON.stringify(screen.toJSON()).match(/"name":"[^"]*sankey-link-\d+"/g) ?? [];
  expect(new Set(ids).size).toBe(cashFlowSankey.links.length);

  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(close).toHaveBeenCalledWith('dismissModal');
});
