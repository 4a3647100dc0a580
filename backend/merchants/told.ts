import { sql, type SqlBool } from 'kysely';
import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { cutText } from '../frame/input.ts';
import { joinMerchants, readPayments, toToldName } from './joining.ts';
import { toMerchantName } from './merchantNames.ts';
import { listMerchantsByName, recognizeMerchant, toGivenMerchant } from './merchants.ts';
import { findReferences, type MarkReference } from './references.ts';

/** What an institution tells of a payment: whom it names, and the line on the statement. */
interface Line {
  accountId: string;
  merchant: string;
  statement: string;
}

export const selectTold = ({ db }: Scope, accountId: string) =>
  db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['transaction.id', 'merchantId', 'merchant.nameKey as merchantKey', 'date'])
    .select((eb) => eb.ref('statement').$notNull().as('statement'))
    .where('accountId', '=', accountId)
    .where('parentId', 'is', null)
    .where('statement', 'is not', null);

/** Restricts to statements that are as long as one of these texts, since only such can differ in a reference alone. */
const isAsLong = (texts: readonly string[]) =>
  sql<SqlBool>`length(statement) in (select length(value) from json_each(${JSON.stringify(texts)}))`;

/**
 * Finds the references in an account's lines. For the statements in `open`, which may name new merchants, it also joins earlier
 * merchants of the account that only a reference told apart.
 */
async function readReferences(scope: Scope, accountId: string, told: readonly Line[], open: readonly string[]) {
  const earlier = await selectTold(scope, accountId).where(isAsLong(open)).execute();
  const texts = [earlier, told].map((some) => some.map(({ statement }) => statement));
  const mark = await findReferences(...texts);
  const wanted = new Set(open.map((statement) => toNameKey(toToldName(mark(statement)))));
  const payments = await readPayments(earlier, mark);
  for (const [name, same] of Map.groupBy(payments, ({ nameKey }) => nameKey)) {
    if (wanted.has(name)) await joinMerchants(scope, same);
  }
  return mark;
}

/** Gives a function that reads who was paid from an institution's line, without the references that stand in its text. */
async function createNameReader(scope: Scope, lines: readonly Line[]) {
  const names = [...new Set(lines.map(({ merchant }) => toNameKey(cutText(merchant))))];
  const known = await listMerchantsByName(scope, names);
  const isOpen = ({ merchant, statement }: Line) =>
    !known.has(toNameKey(cutText(merchant))) && merchant === toMerchantName('', statement);
  const marks = new Map<string, MarkReference>();
  for (const [accountId, told] of Map.groupBy(lines, (line) => line.accountId)) {
    const open = told.flatMap((line) => (isOpen(line) ? line.statement : []));
    if (open.length > 0) marks.set(accountId, await readReferences(scope, accountId, told, open));
  }
  return (line: Line) => {
    const mark = isOpen(line) ? marks.get(line.accountId) : undefined;
    return mark ? toToldName(mark(line.statement)) : line.merchant;
  };
}

/**
 * Gives the look-up of the merchants for what institutions tell. Before a text makes a new one, it is compared with the earlier
 * texts of its account, to find out what is only a reference in it.
 */
export async function createMerchantFinder(scope: Scope, lines: readonly Line[]) {
  const readName = await createNameReader(scope, lines);
  const found = new Map<string, ReturnType<typeof toGivenMerchant>>();
  return (line: Line) => {
    const name = readName(line);
    const merchant = found.get(name) ?? toGivenMerchant(scope, name);
    found.set(name, merchant);
    return merchant;
  };
}

/** Gives the look-up of existing merchants for what institutions tell. Unlike `createMerchantFinder`, it makes no new ones. */
export async function createMerchantRecognizer(scope: Scope, lines: readonly Line[]) {
  const readName = await createNameReader(scope, lines);
  return (line: Line) => recognizeMerchant(scope, readName(line));
}
