/*
 * Brings the assistant into four states to be pictured, and ends each by waiting for something
 * that belongs to the finished screen.
 */
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';
import { ask, openAssistant } from './assistant.helpers.ts';

picture('assistant-consent', async ({ page, app }) => {
  // Opened directly, because openAssistant would give the consent that this screen asks for.
  await app.open('/assistant');
  await button(page, 'Continue').waitFor();
});

picture('assistant-new', async ({ page, app }) => {
  await openAssistant(page, app);
  await button(page, /\?$/).first().waitFor();
});

picture('assistant-chat', async ({ page, app }) => {
  await openAssistant(page, app);
  await ask(page, 'How much did I spend on groceries last month?');
});

picture('assistant-settings', async ({ page, app }) => {
  await app.open('/assistant/settings');
  await button(page, 'Delete all chats').waitFor();
});
