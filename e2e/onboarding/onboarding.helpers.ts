/*
 * Drives the sign-up survey for the onboarding tests and pictures, one step at a time. The helpers
 * build on each other: reachProfile goes through choosePriority and ends where fillProfile can
 * begin. They expect the page to be on the right step already, and the ones that move on wait for
 * the next step before they return.
 */
import type { Page } from '@playwright/test';
import { expect } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';

export const priority = (page: Page, name: string) => page.getByRole('checkbox', { name });
export const guide = (page: Page) => page.getByTestId('dashboard-getting-started');

export const answer = (page: Page, question: RegExp, name: 'Yes' | 'No') =>
  page.getByRole('radiogroup', { name: question }).getByRole('radio', { name }).click();

export async function choosePriority(page: Page) {
  await priority(page, 'Stick to a budget').click();
  await button(page, 'Continue').click();
  await expect(button(page, 'Web search')).toBeVisible();
}

/** From the first question to the profile step. */
export async function reachProfile(page: Page) {
  await choosePriority(page);
  await button(page, 'Web search').click();
  await expect(heading(page, /Tell us about/)).toBeVisible();
}

/** Fills in the profile step, without sending it. */
export async function fillProfile(page: Page, { name = '', hasPartner = false }) {
  if (name) await field(page, 'Full name').fill(name);
  await answer(page, /partner/, hasPartner ? 'Yes' : 'No');
  await answer(page, /professional/, 'No');
  await answer(page, /side income/, 'No');
}

/** Asks the API as whoever has signed up in this page. */
export async function askAsNewMember<Data>(page: Page, query: string) {
  // The token exists only once sign-up has stored it in this page, so calling earlier would send
  // "Token null".
  const token = await page.evaluate(() => localStorage.getItem('credentials:userToken'));
  const response = await page.request.post('/graphql', {
    headers: { authorization: `Token ${token}` },
    data: { query },
  });
  return ((await response.json()) as { data: Data }).data;
}
