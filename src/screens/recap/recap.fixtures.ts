/*
 * Builds a whole recap for tests: an intro, a spending card with a table and an outro. Its dates
 * are worked out on each call, so under a fake clock they fit the week that the code under test
 * takes for the last one. The texts and amounts stay the same whatever the date.
 */
import { RecapModule, RecapSentiment } from '@common/generated/graphql';
import type { WeeklyRecap } from '@/state/recap/slice';
import { calculateRecapDateRange } from './recapWeek';

type Card = NonNullable<WeeklyRecap['cards']>[number];

/**
 * The headline also serves as title, and the plain and Markdown fields hold the same text, so a
 * test can't tell from the words which field was rendered.
 */
const card = (module: RecapModule, headline: string, message: string, richBlocks: string[] = []): Card => ({
  __typename: 'RecapCard',
  ...{ module, headline, message, richBlocks, title: headline, sentiment: RecapSentiment.POSITIVE, metrics: '{}' },
  ...{ titleMarkdown: headline, headlineMarkdown: headline, messageMarkdown: message },
});

/**
 * Gives a list of one string, a fenced block marked data:table with JSON inside. The cell
 * 'Groceries' becomes { type: 'text', value: 'Groceries' }.
 */
const table = (headers: string[], ...rows: string[][]) => [
  `\`\`\`data:table\n${JSON.stringify({ headers, rows: rows.map((row) => row.map((value) => ({ type: 'text', value }))) })}\n\`\`\``,
];

/** Of the last week, whenever that is. */
export function makeRecap(): WeeklyRecap {
  const { startDate, endDate } = calculateRecapDateRange();
  return {
    __typename: 'Recap',
    id: 'recap',
    dateRangeStart: startDate,
    dateRangeEnd: endDate,
    summary: 'You kept $575.12 last week.',
    sentiment: RecapSentiment.POSITIVE,
    createdAt: '2026-01-01T12:00:00Z',
    updatedAt: '2026-01-01T12:00:00Z',
    cards: [
      card(
        RecapModule.INTRO,
        'You kept $575.12 last week.',
        '**$1,347.78** came in and **$772.66** went out. You spent **$193.63** less than the week before.',
      ),
      card(
        RecapModule.SPENDING,
        'You spent $772.66.',
        'Groceries came first, with **$541.65**.',
        table(['Category', 'Amount'], ['Groceries', '$541.65'], ['Restaurants', '$231.01']),
      ),
      card(
        RecapModule.OUTRO,
        'You have what this week needs.',
        'Your cash accounts held **$4,120.50** on Saturday night.',
      ),
    ],
  };
}
