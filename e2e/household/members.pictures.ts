/*
 * Brings the app to four household screens, one for each picture. Every scene ends by waiting for
 * a text of the screen it wants, so it does not return while that page or form is still on its
 * way.
 */
import { expect } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

picture('members', async ({ app, page }) => {
  await app.open('/settings/members');
  await expect(page.getByText('Sam Morgan')).toBeVisible();
});

picture('member-details', async ({ app, page }) => {
  await app.open('/settings/members');
  await button(page, 'Edit Sam Morgan').click();
  await expect(page.getByText('Financial profile')).toBeVisible();
});

picture('invite-member', async ({ app, page }) => {
  await app.open('/settings/members');
  await button(page, 'Invite member').click();
  await expect(page.getByText('Relationship to you')).toBeVisible();
});

picture('household-settings', async ({ app, page }) => {
  await app.open('/settings/household');
  await expect(page.getByText('Country')).toBeVisible();
});
