/*
 * Makes sample threads dated back from the moment of the call, so that their ages of 0, 3, 15 and
 * 60 days land in the same sections whenever they are made.
 */
import { DateTime } from 'luxon';
import { mockMessageThread } from '@common/mocks/factories';

const makeThread = (id: string, subject: string, daysAgo: number) => {
  const usedAt = DateTime.now().minus({ days: daysAgo }).toISO();
  return mockMessageThread({ id, subject, lastMessageSentAt: usedAt, createdAt: usedAt });
};

/** One for each section. */
export const makeThreads = () => [
  makeThread('thread-today', 'How much did I spend on dining this month?', 0),
  makeThread('thread-past-week', 'Summarize my recent transactions', 3),
  makeThread('thread-past-month', 'Am I on track with my budget?', 15),
  makeThread('thread-old', 'Help me plan for a vacation', 60),
];
