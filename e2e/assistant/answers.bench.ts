/*
 * Times one answer through the API alone, with no page involved. Consent and an empty thread are
 * prepared before the clock starts, so the result covers sending the question and waiting for the
 * answer to be complete.
 */
import { benchmark } from '../testing/benchmark.ts';

const CHAT = `query ($id: ID!) {
  messageThread(id: $id) { messages { ... on AssistantMessage { assistantResponseState } } }
}`;

/** Its two periods are read category by category, so this is among the slowest questions. */
const QUESTION = 'Where am I spending more this year?';

benchmark({ name: 'Server: an answer of the assistant', unit: 'ms', goal: 1500 }, async ({ app }) => {
  await app.graphql('mutation { updateUserProfile(input: { aiAssistantOptedIn: true }) { userProfile { id } } }');
  const { createMessageThread } = await app.graphql<{ createMessageThread: { messageThread: { id: string } } }>(
    'mutation { createMessageThread(shouldOmitWelcomeMessage: true) { messageThread { id } } }',
  );
  const { id } = createMessageThread.messageThread;
  const start = performance.now();
  await app.graphql('mutation ($input: SendMessageInput!) { sendMessage(input: $input) { messageThread { id } } }', {
    input: { threadId: id, content: QUESTION },
  });
  // Asks again without a pause, so the result is late by about one round trip at most.
  for (;;) {
    const { messageThread } = await app.graphql<{
      messageThread: { messages: { assistantResponseState?: string }[] };
    }>(CHAT, { id });
    // Undefined while the newest message is not an assistant's, in which case the loop goes on.
    const state = messageThread.messages.at(-1)?.assistantResponseState;
    if (state === 'completed') return performance.now() - start;
    if (state === 'error') throw new Error('The assistant failed to answer');
  }
});
