import type { Page } from '@playwright/test';
import { expect, type App } from '../support/fixtures.ts';
import { button, heading } from '../support/page.ts';

/** A chart is busy until the browser has fetched what it is drawn with. */
export const expectCharts = (page: Page) => expect(page.locator('[aria-busy=true]')).toHaveCount(0);

export async function openCashFlowBars(page: Page, app: App) {
  await app.open('/reports');
  await expect(heading(page, 'Summary')).toBeVisible();
}

export async function openCashFlowDiagram(page: Page, app: App) {
  await openCashFlowBars(page, app);
  await button(page, 'Chart: Bar').click();
  await button(page, 'Flow').click();
  await expect(button(page, 'Expand')).toBeVisible();
}
