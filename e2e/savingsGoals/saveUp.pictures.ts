/*
 * Takes the pictures of the goals page, of the dialogs reached from it, and of the settings of one
 * goal. Where a text or button is awaited at the end, it belongs to the content to be shown, so
 * the picture is not taken of a page still loading. Nothing is saved along the way.
 */
import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';

/**
 * Stops with the goal's menu open, so that callers go straight on to one of its entries.
 */
async function openRepairs(page: Page, app: App) {
  await app.open('/goals');
  await page.getByRole('button', { name: /House Repairs/ }).click();
  await button(page, 'More options').click();
}

picture('goals', async ({ page, app }) => {
  await app.open('/goals');
  await page.getByText('Retirement').last().waitFor();
});

picture('goals-accounts', async ({ page, app }) => {
  await app.open('/goals');
  await button(page, 'Goal accounts').click();
  await button(page, 'Details of Rainy Day Savings').click();
});

// Switches the sample data off, since the invitation to start saving is shown when there are no
// goals.
picture(
  'goals-empty',
  async ({ page, app }) => {
    await app.open('/goals');
    await page.getByText('Save for what matters, and see when you’ll get there').waitFor();
  },
  { sample: false },
);

picture('goals-add', async ({ page, app }) => {
  await app.open('/goals');
  await button(page, 'Add a goal').click();
  await page.getByText('What are you saving for?').waitFor();
});

picture('goals-priorities', async ({ page, app }) => {
  await app.open('/goals');
  await button(page, 'Goal options').click();
  await page.getByRole('menuitem', { name: 'Edit priorities' }).click();
  // The number of the fourth goal shows that the list has been filled.
  await page.getByText('#4').waitFor();
});

picture('goals-settings', async ({ page, app }) => {
  await openRepairs(page, app);
  await page.getByRole('menuitem', { name: 'Edit goal' }).click();
  await page.getByText('General contribution').waitFor();
});

picture('goals-pictures', async ({ page, app }) => {
  await openRepairs(page, app);
  await page.getByRole('menuitem', { name: 'Edit goal' }).click();
  await button(page, 'Change picture').click();
  // The choices arrive after the dialog opens, so the first of them is awaited.
  await page
    .getByRole('button', { name: /^Choose / })
    .first()
    .waitFor();
});

picture('goals-archive', async ({ page, app }) => {
  await openRepairs(page, app);
  await page.getByRole('menuitem', { name: 'Archive goal' }).click();
  // The question is left unanswered, so the goal is not archived.
  await page.getByText('What happens next').waitFor();
});
