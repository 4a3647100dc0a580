/*
 * Shows the earlier goals page and the places reached from it: a goal, its accounts, the
 * announcement and a step of the update. Each picture starts from `openGoals` and passes the same
 * household, because without `earlierGoals` these pages would not have their starting point.
 */
import type { Page } from '@playwright/test';
import type { App, HouseholdOptions } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

const HOUSEHOLD: HouseholdOptions = { sample: true, transactions: 300, earlierGoals: true };

/**
 * Matches only the start of the name, as a card's accessible name can go on with its other text.
 */
const card = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

async function openGoals(app: App, page: Page) {
  await app.open('/goals');
  // A card that is there means the goals have loaded, so the callers can click on straight away.
  await card(page, 'Emergency Fund').waitFor();
}

picture('earlier-goals', ({ app, page }) => openGoals(app, page), HOUSEHOLD);

picture(
  'earlier-goal',
  async ({ app, page }) => {
    await openGoals(app, page);
    await card(page, 'Norway by Train').click();
    await heading(page, 'Contributions').waitFor();
  },
  HOUSEHOLD,
);

picture(
  'earlier-goal-accounts',
  async ({ app, page }) => {
    await openGoals(app, page);
    await card(page, 'Norway by Train').click();
    await button(page, 'Edit accounts').click();
    await page.getByRole('switch').first().waitFor();
  },
  HOUSEHOLD,
);

picture(
  'goals-announcement',
  async ({ app, page }) => {
    await openGoals(app, page);
    await card(page, 'A completely reimagined Goals').click();
    await heading(page, 'Savings goals').waitFor();
  },
  HOUSEHOLD,
);

picture(
  'goals-update',
  async ({ app, page }) => {
    await openGoals(app, page);
    await card(page, 'A completely reimagined Goals').click();
    await button(page, 'Begin Update').click();
    await button(page, 'Continue').click();
    await heading(page, 'Review your targets').waitFor();
  },
  HOUSEHOLD,
);
