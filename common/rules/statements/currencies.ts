import { readCents } from './amounts.ts';
import type { Columns } from './columns.ts';

const WORD = /[\p{L}\p{Sc}]+/gu;
/** Names of the dollar, and letters beside an amount that only tell which way it went. */
const NO_CURRENCY = /^(u|s|us\$?|usd\$?|\$|dollars?|[cdh]|cr|dr|db|credit|debit)$/i;
/** Currencies in a heading, by names that can mean nothing else there. */
const IN_HEADING =
  /USD|US\$|(?!\$)\p{Sc}|\b(EUR|GBP|CHF|CAD|AUD|NZD|SEK|NOK|DKK|ISK|PLN|CZK|HUF|RON|BGN|TRY|UAH|RUB|ILS|AED|SAR|EGP|ZAR|NGN|KES|INR|PKR|LKR|JPY|CNY|HKD|TWD|KRW|SGD|MYR|THB|IDR|PHP|VND|MXN|BRL|ARS|CLP|COP|PEN)\b|\b([Ee]uros?|EUROS)\b/u;

/** The currency that a heading names, such as "EUR" in "Amount (EUR)"; empty where it names none. */
export const findCurrencyInHeading = (heading: string) => IN_HEADING.exec(heading)?.[0] ?? '';

export const areCurrencies = (texts: readonly string[]) => texts.every((text) => findCurrencyInHeading(text) === text);

const findForeign = (text: string) => text.match(WORD)?.find((word) => !NO_CURRENCY.test(word));

const PLAIN = /^-?[\d.,]+$/;

/**
 * Finds the currency of a row's amount if it isn't the dollar, by the name that the file has for it. What stands beside the
 * amount is surer than its heading, and that surer than a column for currencies, which may be that of the price in the shop.
 */
export function createCurrencyFinder(
  { amount, debit, credit, balance, currency = -1 }: Columns,
  headingCurrencies: readonly string[],
) {
  const sides = [amount, debit, credit].filter((column) => column !== undefined);
  const columns = sides.length > 0 ? sides : [balance ?? -1];
  return (cells: readonly string[]): string | undefined => {
    const column = columns.find((each) => /[1-9]/.test(cells[each] ?? ''));
    if (column === undefined) return undefined;
    const cell = cells[column]?.trim() ?? '';
    const isPlain = PLAIN.test(cell);
    if (!isPlain && readCents(cell, '.') === undefined && readCents(cell, ',') === undefined) return undefined;
    const beside = isPlain ? undefined : findForeign(cell);
    if (beside || headingCurrencies[column]) return beside ?? findForeign(headingCurrencies[column] ?? '');
    // In some countries, the word for a currency also heads the days on which money counts.
    const own = cells[currency] ?? '';
    return /\d/.test(own) ? undefined : findForeign(own);
  };
}
