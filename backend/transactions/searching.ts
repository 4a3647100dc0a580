import { escapeRegExp } from 'es-toolkit';
import { expressionBuilder, sql, type SqlBool } from 'kysely';
import { toPlainText } from '../../common/rules/names.ts';
import { containsWords } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';

const eb = expressionBuilder<Tables, 'transaction'>();

const AMOUNT = /^[-+]?\$?[-+]?(?=\.?\d)(\d{0,10})(?:\.(\d{0,2}))?\$?$/;
/** Each number of up to four digits in a text, with the "#" before it. */
const SHORT_NUMBERS = /(?:# ?)?(?<!\d)(\d{1,4})(?!\d)/g;

/**
 * Whether a transaction has the amount that somebody searches, as far as it is typed: "12" finds 12.00 to 12.99, and
 * "12.5" or "$ 12.5" finds 12.50 to 12.59.
 */
export function isOfAmount(text: string) {
  const [amount, whole = '', fraction = ''] = AMOUNT.exec(text.replace(/[\s,]/g, '')) ?? [];
  if (!amount) return sql<SqlBool>`false`;
  const toCents = (digit: string) => Number(whole + fraction.padEnd(2, digit));
  return eb.between(sql<number>`abs(cents)`, toCents('0'), toCents('9'));
}

/**
 * Whether the bank's text holds what somebody searches. A number of up to four digits that is searched alone has to be
 * a whole one there, since long references have any two digits somewhere. Zeros and a "#" may stand before a number, as
 * in "CHECK 0001043" and "CHECK #1043".
 */
export function isInStatement(typed: string) {
  const text = toPlainText(typed);
  const [first] = text.matchAll(SHORT_NUMBERS);
  if (!first) return containsWords('statement', typed);
  const [found, number] = first;
  const pattern =
    escapeRegExp(text).replace(SHORT_NUMBERS, '(?:# ?)?(?<!\\d)0*$1') + (found === text ? '(?![a-z\\d])' : '');
  // To look for the number first takes less time.
  return sql<SqlBool>`(instr(statement, ${number}) > 0 and replace(statement, '''', '') regexp ${pattern})`;
}
