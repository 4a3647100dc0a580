/*
 * Sorts chats into sections by the day of their last use, keeping the order they came in within a
 * section.
 */
import { DateTime } from 'luxon';
import type { Common_MessageThreadListItemFieldsFragment as MessageThreadListItem } from '@common/generated/graphql';
import { parseISODate } from '@common/lib/dates';

/** The chats by when they were last used, in sections that each hold some. */
export function categorizeThreads<Thread extends MessageThreadListItem>(threads: readonly Thread[]) {
  // Bounds fall on midnight, so a chat from late yesterday is not under Today even if it is an
  // hour old.
  const today = DateTime.now().startOf('day');
  const starts = [
    { category: 'Today', start: today },
    { category: 'Past week', start: today.minus({ days: 7 }) },
    { category: 'Past month', start: today.minus({ days: 30 }) },
  ];
  const getCategory = ({ lastMessageSentAt, createdAt }: Thread) => {
    const usedAt = parseISODate(lastMessageSentAt ?? createdAt ?? '');
    // The starts run from newest to oldest and the first match wins: 3 days ago fails Today and
    // stops at Past week.
    return starts.find(({ start }) => usedAt >= start)?.category ?? 'Over a month ago';
  };
  return [...starts.map(({ category }) => category), 'Over a month ago']
    .map((category) => ({ category, threads: threads.filter((thread) => getCategory(thread) === category) }))
    .filter((section) => section.threads.length > 0);
}
