/*
 * Drives the contact-support form and finds the support chat's frame, for the flows and the
 * pictures alike. `fillIn` makes its four choices through `choose`, types the description and
 * leaves submitting to the caller. `attach` is separate, so a flow can try one file after another
 * on the same filled form.
 */
import type { Page } from '@playwright/test';
import { button } from '../testing/page.ts';

const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

export const PICTURE = { name: 'screen.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') };
/**
 * One byte more than ten million, so that the form turns it away as too large.
 */
export const FILM = { name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.alloc(10_000_001) };

export const chat = (page: Page) => page.frameLocator('iframe[title="Support chat"]');

export async function choose(page: Page, field: RegExp, option: string) {
  await page.getByRole('button', { name: field }).click();
  await page.getByRole('radio', { name: option }).click();
}

export async function attach(page: Page, file: typeof PICTURE) {
  await button(page, 'Add an attachment').click();
  // Listening starts before the click that opens the chooser; a listener added afterwards could
  // miss the event and wait until the timeout.
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('Select existing photo').click();
  await (await chooser).setFiles(file);
}

/** Fills in the form about an institution that has stopped updating. */
export async function fillIn(page: Page) {
  await choose(page, /^Topic/, 'Connections to institutions');
  await choose(page, /^Reason/, 'An institution has stopped updating');
  await choose(page, /^Institution/, 'Tidewell Bank');
  await choose(page, /^Impact/, 'It’s a nuisance, but I can go on');
  await page.getByRole('textbox', { name: 'Description' }).fill('The balance is a week old.');
}
