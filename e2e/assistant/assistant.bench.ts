/*
 * Times the assistant as a member sees it, from a key press or a click until the awaited element
 * is in the page. Both ends are measured inside the browser, so the test runner's own round trips
 * don't count. Before that, the scene is prepared off the clock: consent is given, the server's
 * time is moved on to stay within the limit on questions, and for the last benchmark a long thread
 * is built through the API.
 */
import { setTimeout as delay } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import { createControls } from '../testing/controls.ts';
import type { App, Household } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import type { Server } from '../testing/server.ts';
import { messageField, openAssistant } from './assistant.helpers.ts';

const QUESTION = 'How much did I spend on groceries last month?';
/** Each brings two messages and more. */
const QUESTION_COUNT = 100;

const CREATE = 'mutation { createMessageThread(shouldOmitWelcomeMessage: true) { messageThread { id } } }';
const SEND = `mutation ($input: SendMessageInput!) { sendMessage(input: $input) { messageThread { id } } }`;
const READ = 'query ($id: ID!) { messageThread(id: $id) { id subject hasOutstandingAssistantRequests } }';

interface Thread {
  id: string;
  subject: string;
  hasOutstandingAssistantRequests: boolean;
}

interface Scene {
  page: Page;
  app: App;
  server: Server;
  household: Household;
}

/** All rows share a household, and no member may ask more than ten times a minute. */
const passMinute = ({ url }: Server, { householdId }: Household) =>
  createControls(url, { householdId }).advanceClock(60_000);

/**
 * Kept by household for as long as the process lives, so that further rows of the same household
 * don't ask a hundred questions again.
 */
const longThreads = new Map<string, Thread>();

/**
 * Returns the thread as it stands once nothing is outstanding, so the caller gets its subject as
 * of then. Asking and waiting in turn also keeps questions from overlapping.
 */
async function ask(app: App, threadId: string, content: string) {
  await app.graphql(SEND, { input: { threadId, content } });
  for (;;) {
    const { messageThread } = await app.graphql<{ messageThread: Thread }>(READ, { id: threadId });
    if (!messageThread.hasOutstandingAssistantRequests) return messageThread;
    await delay(20);
  }
}

/** The household's thread of more than two hundred messages, every fifth answer with a chart. */
async function getLongThread({ app, server, household }: Scene) {
  let thread = longThreads.get(household.householdId);
  if (thread) return thread;
  const { createMessageThread } = await app.graphql<{ createMessageThread: { messageThread: { id: string } } }>(CREATE);
  for (let number = 0; number < QUESTION_COUNT; number++) {
    // Moves the clock at 0, 10, 20 and so on, which leaves ten questions to a minute. It does so
    // at 0 as well, because earlier rows may have used up the current minute.
    if (number % 10 === 0) await passMinute(server, household);
    // Picks the chart question at 4, 9, 14 up to 99, so 20 of the 100.
    const question = number % 5 === 4 ? QUESTION : 'What’s a Traditional vs. a Roth IRA?';
    thread = await ask(app, createMessageThread.messageThread.id, question);
  }
  // Can't happen while the count is above zero, but the compiler can't know that.
  if (!thread) throw new Error('No question was asked.');
  longThreads.set(household.householdId, thread);
  return thread;
}

/** The time until a text is in the page, from a key that is pressed in the focused field. */
const pressUntilShown = (page: Page, key: string, selector: string) =>
  messageField(page).evaluate(
    async (field, [pressed, wanted]) => {
      const start = performance.now();
      field.dispatchEvent(new KeyboardEvent('keydown', { key: pressed, bubbles: true, cancelable: true }));
      // Looks once before the first wait, then once a frame, so the result is exact to about one
      // frame. The selector must match nothing before the key is pressed, or the time would be
      // close to zero.
      while (!document.querySelector(wanted)) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    },
    [key, selector] as const,
  );

async function openWithQuestion({ page, app, server, household }: Scene) {
  await passMinute(server, household);
  await openAssistant(page, app);
  await page.waitForLoadState('networkidle');
  await messageField(page).fill(QUESTION);
  // The dashboard below has still to draw its cards.
  await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)));
}

benchmark({ name: 'Assistant: the question shows after Enter', unit: 'ms', goal: 50 }, async (scene) => {
  await openWithQuestion(scene);
  return pressUntilShown(scene.page, 'Enter', '[role="log"]');
});

benchmark({ name: 'Assistant: a built-in answer, complete', unit: 'ms', goal: 1500 }, async (scene) => {
  await openWithQuestion(scene);
  return pressUntilShown(scene.page, 'Enter', '[role="log"] [aria-label="Good answer"]');
});

benchmark({ name: 'Assistant: a chat of 200 messages opens', unit: 'ms', goal: 400 }, async (scene) => {
  const { page, app } = scene;
  // Comes before the thread is built because it gives the member's consent.
  await openAssistant(page, app);
  const { subject } = await getLongThread(scene);
  // The thread was made through the API, behind the back of the open page, so the page is loaded
  // afresh before the history is opened.
  await page.reload();
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: 'View full chat history' }).click();
  // The history names its rows by subject. The click happens inside the page so that the clock
  // starts right with it.
  return button(page, subject).evaluate(async (row: HTMLElement) => {
    const start = performance.now();
    row.click();
    while (!document.querySelector('[role="log"] [aria-label="Good answer"]')) {
      await new Promise(requestAnimationFrame);
    }
    return performance.now() - start;
  });
});
