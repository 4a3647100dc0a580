/*
 * Measures how fast the reports react to a press, how smoothly their rows scroll, how soon a
 * shared picture is downloaded, and how quickly the server answers report queries. Presses and
 * scrolling are timed inside the page, so that the traffic between the test and the browser isn't
 * counted. The setup runs before the clock starts and mostly ends by waiting for the network to
 * fall quiet, which keeps leftover loading out of the result. The server rows skip the page and
 * time a single request after a warm-up.
 */
import type { Locator, Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

const LEGEND_ENTRY = '[aria-pressed]';
const CASH_FLOW_BAR = '[aria-label*=": income "]';

/**
 * A selector and a text that a matching element must contain. Without a text, a visible match is
 * enough, because every string includes the empty one.
 */
type Sign = [selector: string, text?: string];

/** Presses inside the page, and gives the time until all that it should lead to is drawn. */
const timeUntilShown = (target: Locator, ...signs: Sign[]) =>
  target.evaluate(async (element: HTMLElement, wanted) => {
    // Has to be defined in here: the function is sent to the browser as source and can't reach the
    // variables of this module. The signs come in as an argument for the same reason.
    const isShown = ([selector, text = '']: Sign) =>
      [...document.querySelectorAll(selector)].some(
        (found) => found.textContent.includes(text) && found.checkVisibility({ opacityProperty: true }),
      );
    const start = performance.now();
    element.click();
    // Looks once a frame until every sign is shown. A sign that was there before the press would
    // end the wait too early, so callers need signs that only the press brings about.
    while (!wanted.every(isShown)) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, signs);

async function openReports(page: Page, app: App) {
  await app.open('/reports');
  await heading(page, 'Summary').waitFor();
  await page.waitForLoadState('networkidle');
}

async function openSpending(page: Page, app: App) {
  await openReports(page, app);
  await page.getByRole('radio', { name: 'Spending' }).click();
  await page.locator(LEGEND_ENTRY).first().waitFor();
  await page.waitForLoadState('networkidle');
}

benchmark({ name: 'Reports: twelve months, from the tap', unit: 'ms', goal: 500 }, async ({ page, app }) => {
  await app.open('/');
  await page.waitForLoadState('networkidle');
  // Both a bar and the heading for the expenses are required, so a tab that is only half drawn
  // doesn't stop the clock.
  return timeUntilShown(page.getByRole('tab', { name: 'Reports' }), [CASH_FLOW_BAR], ['h2', 'Expenses']);
});

benchmark({ name: 'Reports: another tab', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await openReports(page, app);
  return timeUntilShown(page.getByRole('radio', { name: 'Spending' }), [LEGEND_ENTRY, 'Mortgage']);
});

benchmark({ name: 'Reports: another chart', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await openSpending(page, app);
  await button(page, 'Chart: Pie').click();
  return timeUntilShown(
    button(page, 'Bar'),
    ['[aria-label*=", $"][aria-label^="December"]'],
    [LEGEND_ENTRY, 'Mortgage'],
  );
});

benchmark({ name: 'Reports: another grouping', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await openSpending(page, app);
  await button(page, 'Group by: Category').click();
  return timeUntilShown(button(page, 'Merchant'), [LEGEND_ENTRY, 'Hearthmere Home Loans']);
});

// The goal is about one frame at 60 a second, which lasts 16.7 ms.
benchmark({ name: 'Reports: a part of the chart is marked', unit: 'ms', goal: 17 }, async ({ page, app }) => {
  await openSpending(page, app);
  return timeUntilShown(button(page, /^Mortgage/), ['[aria-pressed="true"]', 'Mortgage']);
});

/** Scrolls the nearest row around an element, by this many pixels every so many frames. */
const scrollSideways = (inside: Locator, steps: { pixels: number; framesPerStep: number; frames: number }) =>
  inside.evaluate(async (element: Element, { pixels, framesPerStep, frames }) => {
    let scroller = element;
    // Climbs until an element has more content than width and also clips or scrolls it.
    // Overflowing content alone isn't enough, since an element with visible overflow doesn't
    // scroll.
    while (scroller.scrollWidth <= scroller.clientWidth || getComputedStyle(scroller).overflowX === 'visible') {
      if (!scroller.parentElement) throw new Error('Nothing around it scrolls.');
      scroller = scroller.parentElement;
    }
    const start = performance.now();
    for (let frame = 0; frame < frames; frame++) {
      // With 40 frames a step and 120 frames, this scrolls at frames 0, 40 and 80. With 1 it
      // scrolls on each frame, and instantly, as a smooth movement would be restarted before it
      // got anywhere.
      if (frame % framesPerStep === 0) {
        scroller.scrollBy({ left: pixels, behavior: framesPerStep > 1 ? 'smooth' : 'instant' });
      }
      await new Promise(requestAnimationFrame);
    }
    // Frames per second over the whole run: 600 frames in 10,000 ms give 60.
    return (frames * 1000) / (performance.now() - start);
  }, steps);

const FRAMES = { unit: 'fps', goal: 60, higherIsBetter: true, runs: 3 };

benchmark({ ...FRAMES, name: 'Reports: scrolling ten years of daily bars' }, async ({ page, app }) => {
  await openReports(page, app);
  await button(page, 'Filters').click();
  await button(page, 'Last 12 months').click();
  await page.getByRole('radio', { name: 'All time' }).click();
  await button(page, /^Timeframe:/).click();
  await button(page, 'Daily').click();
  await page.waitForLoadState('networkidle');
  // Up to 57,600 pixels in all, 96 for each of 600 frames, so that new bars keep coming into view.
  return scrollSideways(page.locator(CASH_FLOW_BAR).first(), { pixels: 96, framesPerStep: 1, frames: 600 });
});

benchmark({ ...FRAMES, name: 'Reports: paging through the flow' }, async ({ page, app }) => {
  await openReports(page, app);
  await button(page, 'Chart: Bar').click();
  await button(page, 'Flow').click();
  const node = page.getByRole('button', { name: /Paychecks/ }).first();
  await node.waitFor();
  await page.waitForLoadState('networkidle');
  return scrollSideways(node, { pixels: 300, framesPerStep: 40, frames: 120 });
});

benchmark({ name: 'Reports: a picture is ready', unit: 'ms', goal: 1000 }, async ({ page, app }) => {
  await openSpending(page, app);
  await button(page, 'Share').click();
  const share = page.getByRole('dialog').getByRole('button', { name: 'Share', exact: true });
  // A trial click waits until the button can be pressed but doesn't press it. That waiting stays
  // out of the time measured below.
  await share.click({ trial: true });
  const download = page.waitForEvent('download');
  const start = performance.now();
  await share.click();
  await download;
  return performance.now() - start;
});

const TWELVE_MONTHS = { timeframePeriod: { unit: 'month', value: 12, includeCurrent: true } };

/**
 * The unit here is the span that the report is grouped by. The unit of the result, ms, is set
 * where the benchmarks are made. Empty filters mean no limit in time.
 */
const SERVER_ROWS = [
  { name: 'Server: a report of twelve months', goal: 100, filters: TWELVE_MONTHS, groupBy: 'category', unit: 'month' },
  { name: 'Server: a report of all time', goal: 200, filters: {}, groupBy: 'category', unit: 'month' },
  { name: 'Server: merchants of all time', goal: 200, filters: {}, groupBy: 'merchant', unit: 'month' },
  { name: 'Server: a year by day and merchant', goal: 500, filters: TWELVE_MONTHS, groupBy: 'merchant', unit: 'day' },
];

const askForReport = (app: App, filters: object, groupBy: string, groupByTimeframe: string) =>
  app.graphql(
    `query ($filters: TransactionFilterInput!, $groupBy: [ReportsGroupByEntity], $groupByTimeframe: ReportsGroupByTimeframe) {
      reports(filters: $filters, groupBy: $groupBy, groupByTimeframe: $groupByTimeframe) {
        groupBy { date category { id name icon group { id type } } merchant { id name logoUrl } }
        summary { avg count largest savings savingsRate sum sumExpense sumIncome }
      }
      aggregates(filters: $filters) { summary { avg count largest savings savingsRate sum sumExpense sumIncome } }
    }`,
    { filters: { ...filters, categoryType: 'expense' }, groupBy: [groupBy], groupByTimeframe },
  );

// Takes out what the query needs and leaves the name and the goal in row for the benchmark.
for (const { filters, groupBy, unit, ...row } of SERVER_ROWS) {
  benchmark({ ...row, unit: 'ms' }, async ({ app }) => {
    // The first request of a process also compiles the code that answers it.
    await askForReport(app, TWELVE_MONTHS, 'category', 'month');
    const start = performance.now();
    await askForReport(app, filters, groupBy, unit);
    return performance.now() - start;
  });
}
