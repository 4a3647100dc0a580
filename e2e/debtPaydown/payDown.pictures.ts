import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';

const PATH = '/goals/debt-paydown';
const TIMELINE = '[aria-label="Your debts over time"] svg';

picture('pay-down', async ({ page, app }) => {
  await app.open(PATH);
  await page.locator(TIMELINE).first().waitFor();
});

picture('pay-down-accounts', async ({ page, app }) => {
  await app.open(PATH);
  await page.getByRole('heading', { name: 'Credit Card' }).scrollIntoViewIfNeeded();
});

picture('pay-down-calculator', async ({ page, app }) => {
  await app.open(PATH);
  await button(page, 'Savings Calculator').click();
  await page.getByRole('radio', { name: 'Avalanche' }).click();
  await page.getByText('One-time payment').waitFor();
});

picture('pay-down-select', async ({ page, app }) => {
  await app.open(PATH);
  await button(page, 'Pay down options').click();
  await page.getByRole('menuitem', { name: 'Edit debt accounts' }).click();
  await page.getByText('Which debts do you want to pay down?').waitFor();
});

picture('pay-down-apply', async ({ page, app }) => {
  await app.open(PATH);
  await button(page, 'Pay down options').click();
  await page.getByRole('menuitem', { name: 'Apply plan to budget' }).click();
  await page.getByRole('checkbox', { name: 'Travel Card' }).waitFor();
});
