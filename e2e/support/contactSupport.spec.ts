/*
 * Follows a support request from the form or the chat to the mail that comes of it, and checks
 * that a demo household can't send one. The form is filled by the shared helpers, and the mail is
 * read on the server's own `/mailbox` page. There it is picked out by the household's address,
 * because households of one worker share a server.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, heading } from '../testing/page.ts';
import { attach, chat, fillIn, FILM, PICTURE } from './contactSupport.helpers.ts';

test('a ticket with a picture is sent, and waits in the mailbox', async ({ app, page, household }) => {
  await app.open('/dashboard/contact-support');
  await fillIn(page);
  await expect(page.getByText('Recommended for this issue')).toBeVisible();
  await app.expectAccessible();

  await attach(page, FILM);
  // This also presses OK and waits for the alert to go, so the next attachment starts from an
  // uncovered form.
  await expectAlert(page, 'The file film.mp4 is too large.');
  await attach(page, PICTURE);
  await expect(button(page, /^screen\.png/)).toBeVisible();
  await button(page, 'Submit issue').click();
  await expect(heading(page, 'We got your message')).toBeVisible();
  await button(page, 'Ok').click();
  await expect(heading(page, 'We got your message')).toBeHidden();

  // The server is killed and started again on the same data, so the mail below must have been
  // stored, not just held in memory.
  await app.restart();
  await page.goto('/mailbox');
  const mail = page.getByRole('article').filter({ hasText: household.email });
  await expect(mail).toContainText('The balance is a week old.');
  await mail.getByRole('link', { name: 'Open link' }).click();
  const picture = page.getByRole('img', { name: PICTURE.name });
  await expect(picture).toBeVisible();
  // An image that fails to load can still count as visible, but its natural width is 0.
  expect(await picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1);
});

test('a message in the chat becomes a ticket of its sender', async ({ app, page, household }) => {
  await app.open('/settings/decagon-chat');
  await chat(page).getByLabel('Institution').selectOption('About Tidewell Bank');
  await chat(page).getByLabel('Message', { exact: true }).fill('It has asked me for a code three times.');
  await chat(page).getByRole('button', { name: 'Send' }).click();
  // The answer in the log has to come before the page is left, or the message might still be on
  // its way.
  await expect(chat(page).getByRole('log')).toContainText(`Whoever answers writes to ${household.email}.`);

  await page.goto('/mailbox');
  const mail = page.getByRole('article').filter({ hasText: household.email });
  await expect(mail).toContainText('It has asked me for a code three times.');
  await expect(mail).toContainText('Institution: Tidewell Bank');
});

test.describe('in a demo household', () => {
  // These options replace the default ones as a whole, so `sample` is not set here.
  test.use({ householdOptions: { demo: true, transactions: 50 } });

  test('nothing is sent, and the form says why', async ({ app, page }) => {
    await app.open('/dashboard/contact-support');
    await fillIn(page);
    await button(page, 'Submit issue').click();
    await expect(page.getByRole('alert')).toContainText('This feature is disabled when using a demo account');
    // A heading that has yet to appear also counts as hidden, so this means something only after
    // the alert has shown.
    await expect(heading(page, 'We got your message')).toBeHidden();
  });
});
