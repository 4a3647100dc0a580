/*
 * Registers pictures of the transaction review, its choosers for category, merchant and tags, and
 * the tag settings. Each scene opens its own route and ends on an element of the screen it wants,
 * so `picture` doesn't shoot too early.
 */
import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';

async function openReview(app: App, page: Page) {
  await app.open('/rapid-transaction-review');
  await page.getByRole('button', { name: /^Category: / }).waitFor();
}

picture('review-card', ({ app, page }) => openReview(app, page));

// The household starts empty through `sample: false`, so the finished state shows without working
// through any cards.
picture(
  'review-complete',
  async ({ app, page }) => {
    await app.open('/rapid-transaction-review');
    await page.getByRole('button', { name: 'Done' }).waitFor();
    // Comes on top of the 900 ms that `picture` waits, so the first shot is at least 1.9 s after
    // "Done" appears.
    await page.waitForTimeout(1000);
  },
  { sample: false },
);

picture('review-choose-category', async ({ app, page }) => {
  await openReview(app, page);
  await page.getByRole('button', { name: /^Category: / }).click();
  await page.getByRole('heading', { name: 'Income' }).waitFor();
});

picture('review-choose-merchant', async ({ app, page }) => {
  await openReview(app, page);
  await page.getByRole('button', { name: /^Merchant: / }).click();
  await page.getByRole('heading', { name: 'Your merchants' }).waitFor();
});

picture('review-choose-tags', async ({ app, page }) => {
  await openReview(app, page);
  await page.getByRole('button', { name: /^Tags: / }).click();
  // The click waits for the list by itself, and leaves a tag toggled for the picture.
  await page.getByRole('checkbox', { name: 'Vacation' }).click();
});

picture('tags-settings', async ({ app, page }) => {
  await app.open('/settings/tags');
  await page.getByRole('button', { name: /^Vacation/ }).waitFor();
});

picture('tags-editor', async ({ app, page }) => {
  await app.open('/settings/tags');
  await page.getByRole('button', { name: /^Vacation/ }).click();
  // This button belongs to the editor, so it tells that the editor has replaced the list.
  await page.getByRole('button', { name: 'Delete tag' }).waitFor();
});
