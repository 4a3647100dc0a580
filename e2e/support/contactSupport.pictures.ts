/*
 * Brings up the filled form, its confirmation and the chat for `picture`, which takes the
 * screenshots once a scene's promise resolves.
 */
import { picture } from '../testing/picture.ts';
import { button, heading } from '../testing/page.ts';
import { chat, fillIn } from './contactSupport.helpers.ts';

picture('support-form', async ({ page, app }) => {
  await app.open('/dashboard/contact-support');
  await fillIn(page);
  await page.getByText('Recommended for this issue').scrollIntoViewIfNeeded();
});

picture('support-sent', async ({ page, app }) => {
  await app.open('/dashboard/contact-support');
  await fillIn(page);
  await button(page, 'Submit issue').click();
  await heading(page, 'We got your message').waitFor();
});

picture('support-chat', async ({ page, app }) => {
  await app.open('/settings/decagon-chat');
  // A Send button that is present but still disabled doesn't match, so the wait goes on until it
  // is enabled.
  await chat(page).getByRole('button', { name: 'Send', disabled: false }).waitFor();
});
