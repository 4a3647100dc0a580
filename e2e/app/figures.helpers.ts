import type { Page } from '@playwright/test';
import { groupBy, sumBy } from 'es-toolkit';
import { expect, type App } from '../testing/fixtures.ts';
import { installWalker, type Figure, type Shown } from './figures.walker.ts';

/** An amount, and what it may have been rounded by. */
interface Amount {
  value: number;
  slack: number;
}

/** Whole ones: an axis's "$2K" isn't. */
const readAmounts = (text: string): Amount[] =>
  [...text.matchAll(/\$([\d,]+)(\.\d\d)?(?![\d.]*[KM])/g)].map(([, whole = '', cents = '']) => ({
    value: Number(whole.replaceAll(',', '') + cents),
    slack: cents ? 0.005 : 0.5,
  }));

const isSame = (one: Amount, other: Amount) =>
  Math.abs(one.value - other.value) <= Math.max(one.slack, other.slack) + 0.001;

/** Beside an amount with a plus, one without any sign was spent. */
function sumFigures(figures: Figure[]) {
  const amounts = figures.flatMap(({ name }) => {
    const amount = readAmounts(name)[0];
    return amount ? { ...amount, sign: /([+-]?)\$/.exec(name)?.[1] } : [];
  });
  const isSpending = amounts.some(({ sign }) => sign === '+');
  const isNegative = (sign?: string) => (isSpending ? sign !== '+' : sign === '-');
  return { value: Math.abs(sumBy(amounts, ({ value, sign }) => (isNegative(sign) ? -value : value))), slack: 0.005 };
}

const without = (figures: Figure[], others: Figure[]) =>
  figures.filter(({ name }) => !others.some((other) => other.name === name));

/** What can't be followed, and why. */
const ELSEWHERE: [name: RegExp, why: string][] = [
  [/^See all goals: .* This month/, 'It is a change, and the goals show what they have.'],
  [/^Everyday Rewards Card, .* • Every /, 'The bill of a card opens the card, which owes another amount by now.'],
  [/ \d+ • .*, about \$/, 'It is an estimate, and opens with the last payment.'],
  [/ \d+ • Twice a month/, 'The merchant opens at the month, which has both payments.'],
  [/^Oat Latte/, 'Of several pieces, the receipt has the price of one.'],
];

/** A press turns them into a rate, or does nothing. They are what the transactions beneath them come to. */
const SAVINGS = /^Savings,? -?\$/;

const LIST = `query ($filters: TransactionFilterInput) {
  allTransactions(filters: $filters) { results(limit: 1000) { amount } }
}`;

/** Where a walk has got to. */
interface Place {
  path: string;
  /** What opens in the same way from screens of one kind is walked once. */
  kind: string;
  /** What was pressed on this screen and only changed it. */
  looks: string[];
  depth: number;
}

/** What a press brings up is walked too, but not what opens from there. */
const DEEPEST = 2;

/**
 * Presses what has a figure, and compares that with the heading of what opens and with the sum of the transactions there.
 * Call it before the app opens.
 */
export async function startWalk(page: Page, app: App) {
  await page.addInitScript(installWalker);
  const differences: string[] = [];
  const walked = new Set<string>();
  let pressCount = 0;

  async function findDifference({ name }: Figure, shown: Shown, before: Figure[]) {
    const { filters, isNewList, texts, figures, title } = shown;
    const isSameScreen = shown.isSameScreen || SAVINGS.test(name);
    const amounts = readAmounts(name);
    const [first] = amounts;
    // A bar stands for several amounts at once, which the summary repeats.
    if (filters && (!isSameScreen || (amounts.length < 2 && (isNewList || SAVINGS.test(name))))) {
      const { allTransactions } = await app.graphql<{ allTransactions: { results: { amount: number }[] } }>(LIST, {
        filters,
      });
      const rows = allTransactions.results;
      const sum = { value: Math.abs(sumBy(rows, ({ amount }) => amount)), slack: 0.005 };
      const heading = texts.flatMap(readAmounts)[0];
      const isAccount = Object.keys(filters).every((key) => ['accounts', 'transactionVisibility'].includes(key));
      const count = Number(/([\d,]+) transaction/.exec(name)?.[1]?.replaceAll(',', ''));
      const isRight = first
        ? (isAccount || isSame(first, sum)) && (isSameScreen || (heading && isSame(first, heading)))
        : count === rows.length;
      const found = `"${texts.slice(0, 2).join('; ')}" above ${rows.length} transactions of $${sum.value.toFixed(2)}`;
      return isRight ? undefined : `${found}, ${JSON.stringify(filters)}`;
    }

    if (!first) return `"${title}" without transactions`;

    // What folds and unfolds is the sum of its rows.
    const moved = isSameScreen ? [...without(before, figures), ...without(figures, before)] : [];
    const rowsByPlace = Object.values(groupBy(moved, ({ indent }) => indent));
    if (rowsByPlace.some((rows) => isSame(first, sumFigures(rows)))) return undefined;
    const others = isSameScreen ? figures.filter((figure) => figure.name !== name) : figures;
    const shownAmounts = [...texts, ...others.map((figure) => figure.name)].flatMap(readAmounts);
    const isFound = (amount: Amount) => shownAmounts.some((other) => isSame(amount, other));
    return (isSameScreen ? amounts : amounts.slice(0, 1)).every(isFound)
      ? undefined
      : `"${title}" with "${texts.slice(0, 3).join('; ')}"`;
  }

  /** Under load, a screen can seem to be done before it is. */
  async function compare(figure: Figure, path: string, before: Figure[]) {
    let shown = await page.evaluate(() => window.walker.read());
    let difference = await findDifference(figure, shown, before);
    for (let turn = 1; difference && turn <= 8; turn++) {
      await page.waitForTimeout(turn * 250);
      shown = await page.evaluate(() => window.walker.read());
      difference = await findDifference(figure, shown, before);
    }
    if (difference) differences.push(`${path} opens ${difference}`);
    return shown;
  }

  /** Some of each look, but for rows that were pressed elsewhere: the same one opens the same record. */
  const choose = (figures: Figure[], alike: number) =>
    figures.filter((figure) => {
      const those = figures.filter(({ look }) => look === figure.look);
      const place = those.indexOf(figure);
      const isAskedFor = place < alike - 1 || place === those.length - 1 || SAVINGS.test(figure.name);
      const isKnown = walked.has(`${figure.look} ${figure.name}`);
      return isAskedFor && !isKnown && !ELSEWHERE.some(([pattern]) => pattern.test(figure.name));
    });

  async function walk(figures: Figure[], alike: number, { path, kind, looks, depth }: Place) {
    for (const figure of choose(figures, alike)) {
      const { name, look } = figure;
      const here = `${path} > ${name}`;
      if (SAVINGS.test(name)) {
        const { filters } = await page.evaluate(() => window.walker.read());
        if (filters) await compare(figure, here, figures);
        continue;
      }
      // A list lets go of rows that other presses moved away.
      if (!(await page.evaluate((pressed) => window.walker.press(pressed), figure))) continue;
      pressCount++;
      const opened = await compare(figure, here, figures);
      if (opened.isSameScreen) {
        const changed = [...looks, look];
        const fresh = without(opened.figures, figures).filter((other) => !changed.includes(other.look));
        if (depth < DEEPEST) await walk(fresh, alike, { path: here, kind, looks: changed, depth: depth + 1 });
        await page.evaluate((pressed) => window.walker.undo(pressed), figure);
      } else {
        if (!opened.filters) walked.add(`${look} ${name}`);
        const way = `${kind} ${look}`;
        if (depth < DEEPEST && !walked.has(way)) {
          walked.add(way);
          await walk(opened.figures, alike, { path: here, kind: opened.title, looks: [], depth: depth + 1 });
        }
        await page.evaluate(() => window.walker.goBack());
      }
    }
  }

  return {
    differences,
    /** Walks from the screen in front. Of the figures that one component draws, it presses the first ones and the last. */
    async from(name: string, alike: number) {
      let figures: Figure[] = [];
      await expect(async () => {
        await page.evaluate(() => window.walker.settle(500));
        figures = (await page.evaluate(() => window.walker.read())).figures;
        expect(figures, name).not.toEqual([]);
      }).toPass({ timeout: 60_000 });
      const before = pressCount;
      await walk(figures, alike, { path: name, kind: name, looks: [], depth: 1 });
      expect(pressCount, name).toBeGreaterThan(before);
    },
  };
}
