import { sql, type RawBuilder } from 'kysely';
import { formatCents } from '../../frame/money.ts';
import type { Db } from '../../frame/tables.ts';
import { isRefusal } from '../answerer/refuse.ts';

/** One line of a table: what is asked, one question after the other, and what the last answer has to hold. */
export interface Case {
  group: string;
  questions: string[];
  truth: string;
}

/** A figure is false, while a refusal only doesn't help. */
export type Verdict = 'right' | 'refused' | 'false';

/** A group begins with "== Name"; its lines are "a question > the next one | its truth". */
export function readTable(text: string): Case[] {
  let group = '';
  return text.split('\n').flatMap((line) => {
    if (line.startsWith('== ')) group = line.slice(3);
    const [asked, truth] = line.startsWith('#') ? [] : line.split(/ \| (.*)/);
    return asked && truth ? { group, questions: asked.split(' > '), truth } : [];
  });
}

/** The periods of the tables are told from this day. */
export const NOW = '2026-12-27T17:00:00Z';

const PERIODS: Record<string, string> = {
  dec: "month = '2026-12'",
  nov: "month = '2026-11'",
  year: "date >= '2026-01-01'",
  lastyear: "date like '2025%'",
  last30: "date >= '2026-11-27'",
  week: "date between '2026-12-14' and '2026-12-20'",
};

/** The household that is asked, with a database that takes plain SQL. */
interface Home {
  db: Db;
  householdId: string;
}

/** "Groceries|Restaurants" are those categories, groups or merchants together. */
const toNames = (names: string) =>
  names
    ? `(${['category', 'grp', 'merchant']
        .map(
          (column) =>
            `${column} in (${names
              .split('|')
              .map((name) => `'${name.replaceAll("'", "''")}'`)
              .join()})`,
        )
        .join(' or ')})`
    : '1';

/** "Groceries; nov" and "Groceries; 2026-03" as conditions; anything else after the semicolon is one already. */
function toCondition(text: string) {
  const [names = '', when = '1'] = text.split(/; ?/);
  const month = /^\d{4}-\d\d$/.test(when) ? `month = '${when}'` : undefined;
  return `${toNames(names.trim())} and (${PERIODS[when] ?? month ?? when})`;
}

const SUMS: Record<string, (rest: string) => [figure: string, where: string]> = {
  spent: (rest) => ["sum(-cents) filter (where kind = 'expense')", toCondition(rest)],
  earned: (rest) => ["sum(cents) filter (where kind = 'income')", rest],
  saved: (rest) => ["sum(cents) filter (where kind <> 'transfer')", rest],
  max: (rest) => ['max(-cents)', rest],
  /** In the twelve whole months before this one. */
  avg: (rest) => [
    "round(sum(-cents) filter (where kind = 'expense') / 12.0)",
    `${toNames(rest)} and date >= '2025-12-01' and date < '2026-12-01'`,
  ],
  budget: (rest) => [
    `(select cents from budgetAmount where householdId = home and categoryId = (select id from category where householdId = home and name = '${rest}')) - sum(-cents)`,
    `category = '${rest}' and month = '2026-12'`,
  ],
  count: (rest) => ['count(*)', rest],
  rate: (rest) => [
    "round(1000.0 * sum(cents) filter (where kind <> 'transfer') / sum(cents) filter (where kind = 'income'))",
    rest,
  ],
};

const NET_WORTH = sql`select sum(json_extract(dailyCents, '$[#-1]')) as figure from balanceHistory
  join account on account.id = accountId where deletedAt is null`;

/** What the household's rows add up to, without any of the server's own sums. */
async function readFigure({ householdId, db }: Home, kind: string, rest: string) {
  const [figure, where] = SUMS[kind]?.(rest) ?? [];
  const query: RawBuilder<{ figure: number | null }> = sql`
    with rows as (
      select t.date, substr(t.date, 1, 7) as month, t.cents, t.householdId as home,
        merchant.name as merchant, category.name as category, categoryGroup.name as grp, categoryGroup.type as kind
      from "transaction" t
      join merchant on merchant.id = merchantId
      join category on category.id = t.categoryId
      join categoryGroup on categoryGroup.id = groupId
      where t.householdId = ${householdId} and not hasSplits and not hideFromReports
    )
    select ${sql.raw(figure ?? '')} as figure from rows where ${sql.raw(where ?? '')}`;
  const { rows } = await (
    kind === 'networth' ? sql<{ figure: number }>`${NET_WORTH} and account.householdId = ${householdId}` : query
  ).execute(db);
  return rows[0]?.figure ?? 0;
}

/** Ids in the blocks say nothing to a reader; the app shows what they stand for. */
async function spellOut({ db }: Home, content: string) {
  const ids = [...content.matchAll(/"(\d{15,})"/g)].map(([, id]) => id ?? '');
  const transactions = await db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'transaction.merchantId')
    .select(['transaction.id', 'merchant.name', 'transaction.cents', 'transaction.date'])
    .where('transaction.id', 'in', ids)
    .execute();
  const streams = await db
    .selectFrom('recurringStream')
    .innerJoin('merchant', 'merchant.id', 'recurringStream.merchantId')
    .select(['recurringStream.id', 'merchant.name'])
    .where('recurringStream.id', 'in', ids)
    .execute();
  const accounts = await db.selectFrom('account').select(['id', 'name']).where('id', 'in', ids).execute();
  const goals = await db.selectFrom('savingsGoal').select(['id', 'name']).where('id', 'in', ids).execute();
  const shown = [
    ...transactions.map(({ name, cents, date }) => `${name} ${formatCents(Math.abs(cents))} ${date}`),
    ...[...streams, ...accounts, ...goals].map(({ name }) => name),
  ];
  return [content.replaceAll('**', '').replace(/"\d{15,}"/g, ''), ...shown].join('\n');
}

/** One of: a figure, "no" for a refusal, "ask" for a question back, "link", or words as a regular expression. */
async function holds(home: Home, content: string, shown: string, term: string): Promise<boolean> {
  if (term.startsWith('!')) return !(await holds(home, content, shown, term.slice(1)));
  if (term === 'no') return isRefusal(content);
  if (term === 'ask') return content.startsWith('```ask:choice');
  if (term === 'link') return content.includes('```app:link');
  const [kind = '', rest = ''] = term.split(/ (.*)/);
  if (kind !== 'networth' && !SUMS[kind])
    return new RegExp(term.replace(/(?<!\\)\$/g, String.raw`\$`), 'i').test(shown);
  const figure = await readFigure(home, kind, rest);
  if (kind === 'count')
    return new RegExp(`\\b${figure === 1 ? '(?:1|one|once)' : figure}\\b`).test(shown.replace(/\d{4}/g, ''));
  if (figure === 0 && /\bfound no(?:thing)?\b/.test(shown)) return true;
  return shown.includes(kind === 'rate' ? `${figure / 10}%` : formatCents(figure));
}

/** "a && b / c" is a and b, or else c. */
export async function judge(home: Home, content: string, truth: string): Promise<Verdict> {
  const shown = await spellOut(home, content);
  for (const alternative of truth.split(' / ')) {
    const terms = await Promise.all(alternative.split(' && ').map((term) => holds(home, content, shown, term)));
    if (terms.every(Boolean)) return 'right';
  }
  return isRefusal(content) || content.startsWith('```ask:choice') ? 'refused' : 'false';
}
