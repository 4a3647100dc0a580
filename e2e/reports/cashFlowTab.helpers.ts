import type { Page } from '@playwright/test';
import { expect, type App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

/** A chart is busy until the browser has fetched what it is drawn with. */
export const expectCharts = (page: Page) => expect(page.locator('[aria-busy=true]')).toHaveCount(0);

export async function openCashFlowBars(page: Page, app: App) {
  await app.open('/reports');
  await expect(heading(page, 'Summary')).toBeVisible();
}

/** A phone offers the charts in a sheet of buttons, a wide window in a menu. */
export async function chooseChart(page: Page, name: string) {
  await button(page, /^Chart: /).click();
  await button(page, name)
    .or(page.getByRole('menuitem', { name, exact: true }))
    .click();
}

export async function openCashFlowDiagram(page: Page, app: App) {
  await openCashFlowBars(page, app);
  await chooseChart(page, 'Flow');
  await expect(button(page, 'Expand')).toBeVisible();
}
