/*
 * Follows a member through the assistant: consent, asking, history, deletion, and switching it off
 * again. The failures in between are arranged through the controls, which make a named operation
 * or the reply itself fail, be refused or come late. A "Good answer" button is the sign of a
 * complete answer throughout, so the tests wait for it or count it. Restarts check that what the
 * screen showed has also been kept.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, heading, IN_DOUBT } from '../testing/page.ts';
import { ask, chat, messageField, openAssistant } from './assistant.helpers.ts';

const CREATE_THREAD = 'Common_CreateThreadMutation';
const SEND = 'Common_SendMessage';

async function choose(page: Page, entry: string) {
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: entry }).click();
}

test('a new member consents, asks by a prompt card, and finds the chat again', async ({ page, app }) => {
  await app.open('/assistant');
  await expect(page.getByText('without a language model')).toBeVisible();
  // On a phone it has the screen to itself.
  await expect(page.getByRole('tablist', { name: 'Main' })).toHaveCount(0);
  await app.expectAccessible();
  await button(page, 'Continue').click();

  await expect(heading(page, 'Nice to meet you!')).toBeVisible();
  const prompt = page.getByRole('button', { name: /\?$/ }).first();
  // Read before the press, since the card may be gone once the chat has opened.
  const question = (await prompt.getAttribute('aria-label')) ?? '';
  await prompt.click();
  await expect(chat(page).getByText(question)).toBeVisible();
  await expect(chat(page).getByRole('button', { name: 'Good answer' })).toBeVisible();
  await app.expectAccessible();
  const title = page.getByRole('heading', { level: 1 });
  // The text is read just once below, without retrying, so the title must have changed from its
  // first wording by then. The history later finds the chat by this subject.
  await expect(title).not.toHaveText('New chat');
  const subject = await title.innerText();

  await app.restart();
  await expect(chat(page).getByText(question)).toBeVisible();

  await choose(page, 'New chat');
  await expect(heading(page, 'Ask anything about your money')).toBeVisible();
  await app.expectAccessible();
  await choose(page, 'View full chat history');
  await app.expectAccessible();
  await button(page, subject).click();
  await expect(chat(page).getByText(question)).toBeVisible();
});

test('a message that is not sent goes back into the field, and a chat stays until it is really deleted', async ({
  page,
  app,
  controls,
  allowConsoleError,
}) => {
  allowConsoleError(/500/);
  await openAssistant(page, app);
  const question = 'How much did I spend on groceries last month?';

  // Fails the making of the thread, the step before the message itself is sent. The second Enter
  // below goes through without typing again, which shows that the text put back is ready to be
  // sent.
  await controls.fail(CREATE_THREAD);
  await messageField(page).fill(question);
  await messageField(page).press('Enter');
  await expect(page.getByText(IN_DOUBT)).toBeVisible();
  await expect(messageField(page)).toHaveValue(question);
  await messageField(page).press('Enter');
  await expect(chat(page).getByRole('button', { name: 'Good answer' })).toBeVisible();

  // Now the thread exists and it is the sending that is refused, with a code that the app answers
  // with its own words and not with the server's message.
  await controls.refuse(SEND, { message: 'Slow down', code: 'TOO_MANY_REQUESTS' });
  await messageField(page).fill('And the month before?');
  await messageField(page).press('Enter');
  await expect(page.getByText('Hang tight—we need a moment to answer.')).toBeVisible();
  await expect(messageField(page)).toHaveValue('And the month before?');
  // The app says when asking is possible again. Trying earlier could run into the pause.
  await expect(page.getByText('All set! Ask anything about your money.')).toBeVisible();
  await ask(page, 'And the month before?');

  await controls.fail('Common_DeleteMessageThread');
  await choose(page, 'Delete this chat');
  // The first alert asks for confirmation. The second, in the next line, reports that the deletion
  // failed, and the chat has to be there still.
  await expectAlert(page, 'Delete chat', 'Delete');
  await expectAlert(page, IN_DOUBT);
  await expect(chat(page).getByText(question)).toBeVisible();

  await choose(page, 'Delete this chat');
  await expectAlert(page, 'Delete chat', 'Delete');
  await expect(heading(page, 'Ask anything about your money')).toBeVisible();
  await app.restart();
  // The first test shows this greeting to a member who has no chat yet. Seeing it after a restart
  // means that the deleted chat has not come back.
  await expect(heading(page, 'Nice to meet you!')).toBeVisible();
});

test('an answer can be stopped and taken up again, and one that fails asked for once more', async ({
  page,
  app,
  controls,
}) => {
  await openAssistant(page, app);
  const answers = chat(page).getByRole('button', { name: 'Good answer' });

  // Holds the reply back for a minute, so that there is time to press Stop while it is still
  // pending.
  await controls.delay('assistant.reply', 60_000);
  await messageField(page).fill('How has my net worth changed over time?');
  await messageField(page).press('Enter');
  await button(page, 'Stop').click();
  await expect(chat(page).getByText('You stopped the response')).toBeVisible();
  await chat(page).getByText('continue', { exact: true }).click();
  // The answer that was stopped doesn't count as complete, so continuing brings the number to one
  // and not two.
  await expect(answers).toHaveCount(1);

  await controls.refuse('assistant.reply', { message: 'Not now.' });
  await messageField(page).fill('What are my biggest recent expenses?');
  await messageField(page).press('Enter');
  await expect(page.getByText('Sorry—we couldn’t gather a response')).toBeVisible();
  await button(page, 'Retry').click();
  // One more than before: the failed attempt has left no rated answer behind.
  await expect(answers).toHaveCount(2);

  await app.restart();
  await expect(answers).toHaveCount(2);
  await expect(chat(page).getByText('You stopped the response')).toBeVisible();
});

test('an answer comes though no socket stays open', async ({ page, app }) => {
  // Has to come before the app opens, because a route applies just to sockets that are made after
  // it.
  await page.routeWebSocket(/subscriptions/, (socket) => socket.close());
  await openAssistant(page, app);
  await messageField(page).fill('What are my biggest recent expenses?');
  await messageField(page).press('Enter');
  await expect(chat(page).getByRole('button', { name: 'Good answer' })).toBeVisible();
  await expect(button(page, 'Send')).toBeVisible();
});

test('a card is asked about by its sparkles, until the household switches the assistant off', async ({ page, app }) => {
  // Gives consent without opening the assistant, since this test starts from the dashboard.
  await app.graphql(`mutation { updateUserProfile(input: { aiAssistantOptedIn: true }) { userProfile { id } } }`);
  await app.open('/');
  await button(page, /^Provide insights from my net worth/).click();
  await expect(chat(page).getByText(/^Provide insights from my net worth over the last \d+ days$/)).toBeVisible();
  await expect(chat(page).getByRole('button', { name: 'Good answer' })).toBeVisible();

  await choose(page, 'Settings');
  await app.expectAccessible();
  await page.getByRole('switch', { name: 'Use AI features' }).click();
  await button(page, 'Back').click();
  await expect(heading(page, 'You’ve turned off this feature')).toBeVisible();
  await button(page, 'Close').click();
  // Waits for a card that is sure to be there. On a dashboard still loading, the missing sparkles
  // would prove nothing.
  await expect(button(page, 'See your budget')).toBeVisible();
  await expect(button(page, /^Provide insights/)).toHaveCount(0);

  await app.restart();
  await expect(button(page, 'See your budget')).toBeVisible();
  await expect(button(page, /^Provide insights/)).toHaveCount(0);
});
