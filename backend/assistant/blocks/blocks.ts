import { formatCents } from '../../frame/money.ts';
import type { TransactionFilterInput } from '../../generated/resolvers.ts';

type EntityType = 'category' | 'merchant';

/** A text, or the name of a category or merchant that the app draws with its icon. */
export type Cell =
  | { type: 'text'; value: string }
  | { type: 'entity'; entityType: EntityType; entityId: string; value: string; filters?: TransactionFilterInput };

export const text = (value: string): Cell => ({ type: 'text', value });

/** With the filters of the figure beside the name, a press opens what that counts. */
export const entity = (
  entityType: EntityType,
  entityId: string,
  value: string,
  filters?: TransactionFilterInput,
): Cell => ({
  type: 'entity',
  entityType,
  entityId,
  value,
  filters: filters && { ...filters, [entityType === 'category' ? 'categories' : 'merchants']: [entityId] },
});

/** `formatDollars(-1234.5)` is "-$1,234.50". */
export const formatDollars = (dollars: number) => formatCents(Math.round(dollars * 100));

const fence = (key: string, body: string) => `\`\`\`${key}\n${body}\n\`\`\``;

/** A block ends at the next three backticks, so none may come from a name. */
const write = (key: string, body: object) => fence(key, JSON.stringify(body).replaceAll('`', '\\u0060'));

/** What the server has to say about an answer. The app shows it like the answer's words, to which it doesn't belong. */
export const noteBlock = (words: string) => fence('text', `*${words}*`);

// Each of these gives no block where there is nothing to show.

export const listBlock = (kind: 'transactions' | 'recurring' | 'goals' | 'accounts', ids: string[]) =>
  ids.length > 0 ? [write(`data:${kind}`, { ids })] : [];

export const tagsBlock = (tags: { id: string; name: string; color: string; count: number }[]) =>
  tags.length > 0
    ? [
        write('data:tags', {
          rows: tags.map((tag) => ({
            ID: tag.id,
            Name: tag.name,
            Color: tag.color,
            'Transaction Count': String(tag.count),
          })),
        }),
      ]
    : [];

export const tableBlock = (headers: string[], rows: Cell[][]) =>
  rows.length > 0 ? [write('data:table', { headers, rows })] : [];

export interface Point {
  /** A day as yyyy-MM-dd is drawn as "Mar 2". */
  label: string;
  /** Dollars, one for each series. */
  values: number[];
}

/** Amounts as a chart, or as a table where one is below zero, since charts draw magnitudes. */
export function chartBlock(kind: 'pie' | 'bar' | 'line', labelHeader: string, series: string[], points: Point[]) {
  if (points.some(({ values }) => values.some((value) => value < 0))) {
    return tableBlock(
      [labelHeader, ...series],
      points.map(({ label, values }) => [text(label), ...values.map((value) => text(formatDollars(value)))]),
    );
  }
  const columns = series.map((label) => ({ label, valueType: 'currency' }));
  return points.length > 0 ? [write(`chart:${kind}`, { chartData: points, columns })] : [];
}

/** `url` is a path of the app, such as "/plan". */
export const linkBlock = (url: string, title: string, description: string) => [
  write('app:link', { url, title, description }),
];

/** The question is Markdown. A choice is sent as the member's next message. */
export const choiceBlock = (question: string, choices: string[]) => [write('ask:choice', { question, choices })];
