import { expect, type Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';

export const messageField = (page: Page) => field(page, 'Message');
export const chat = (page: Page) => page.getByRole('log', { name: 'Chat' });

/** Opens the assistant for a member who has consented already. */
export async function openAssistant(page: Page, app: App) {
  await app.graphql(`mutation { updateUserProfile(input: { aiAssistantOptedIn: true }) { userProfile { id } } }`);
  await app.open('/assistant');
  await messageField(page).waitFor();
}

/** Asks by typing, and waits until the answer is complete. */
export async function ask(page: Page, question: string) {
  const answers = chat(page).getByRole('button', { name: 'Good answer' });
  const count = await answers.count();
  await messageField(page).fill(question);
  await messageField(page).press('Enter');
  await expect(answers).toHaveCount(count + 1);
  await expect(button(page, 'Send')).toBeVisible();
}
