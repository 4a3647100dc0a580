import { expect, type Page } from '@playwright/test';

type Name = string | RegExp;

// Screens that are covered stay in the page. Roles find only what is on the visible one.
export const button = (page: Page, name: Name) => page.getByRole('button', { name, exact: true });
export const field = (page: Page, name: Name) => page.getByRole('textbox', { name, exact: true });
export const heading = (page: Page, name: Name) => page.getByRole('heading', { name, exact: true });

/** What a person reads of a write whose answer was lost, as after any HTTP error of the server. */
export const IN_DOUBT = "We couldn't tell whether this was saved.";

/** Waits for an alert with this text, and presses one of its buttons. */
export async function expectAlert(page: Page, text: Name, choice = 'OK') {
  const alert = page.getByRole('alertdialog').filter({ hasText: text });
  await alert.getByRole('button', { name: choice }).click();
  await expect(alert).toBeHidden();
}
