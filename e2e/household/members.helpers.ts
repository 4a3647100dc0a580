import type { Page } from '@playwright/test';
import { expectSignedIn, submitSignIn } from '../auth/auth.helpers.ts';
import { expect, type App, type Fixtures } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

const PASSWORD = 'tide-pool-42';

/** Joins by an invitation's link, and signs in with the new password alone. */
export async function join(page: Page, link: string, email: string) {
  await page.goto(link);
  await page.getByLabel('Full name').fill('Robin Lee');
  await page.getByLabel('Password').fill(PASSWORD);
  await page.getByRole('button', { name: 'Join' }).click();
  await expect(page.getByRole('heading', { name: "You're in" })).toBeVisible();
  await page.getByRole('link', { name: 'Sign in' }).click();
  await submitSignIn(page, { email, password: PASSWORD });
  await expectSignedIn(page);
}

/** Has the household's owner invite somebody, and gives the path of the mailed link. */
export async function invite(app: App, controls: Fixtures['controls'], email: string) {
  await app.graphql(
    `mutation ($input: InviteUserToHouseholdMutationInput!) { inviteUserToHousehold(input: $input) { invite { id } } }`,
    { input: { email, relationshipToOwner: 'partner' } },
  );
  return new URL((await controls.mails(email))[0]?.link ?? '').pathname;
}

export async function leaveHousehold(page: Page, name: string) {
  await page.goto('/settings/members');
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: 'Leave household' }).click();
  await page.getByRole('textbox', { name, exact: true }).fill(name);
  await button(page, 'Remove from household').click();
}

/** Resolves once a page that is opened next hears of what others change. */
export const untilListening = (page: Page) =>
  new Promise<void>((resolve) =>
    page.on('websocket', (socket) =>
      socket.on('framesent', ({ payload }) => {
        if (String(payload).includes('onHouseholdChanged')) resolve();
      }),
    ),
  );
