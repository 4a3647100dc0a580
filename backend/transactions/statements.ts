import { readName } from '../../common/rules/statements/bankTexts.ts';

/** Banks need far less, but a file may hold anything. */
export const MAX_STATEMENT_LENGTH = 500;

/** What banks put before the name, with what it means. */
const PREFIXES = [
  { pattern: /^POS (DEBIT |PURCHASE )?/i, meaning: 'a purchase made with a debit card' },
  { pattern: /^ACH (DEBIT |CREDIT )?/i, meaning: 'a payment sent directly from one bank to another' },
  { pattern: /^ATM /i, meaning: 'cash taken out or paid in at a machine' },
  { pattern: /^\w{2,3} ?\*/, meaning: 'a card payment handled by a payment service' },
];

/** The part of a statement that names the merchant: "POS DEBIT CORNER MARKET #212 SALEM OR" gives "CORNER MARKET". */
export const toMerchantWords = (statement: string) => readName(statement).name;

/** How the money moved, where the statement tells. */
export const describeMethod = (statement: string) => PREFIXES.find(({ pattern }) => pattern.test(statement))?.meaning;
