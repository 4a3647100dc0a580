import { toNameKey } from '../names.ts';

/** What a column of a file can hold. */
export const FIELDS = [
  'date',
  'amount',
  'debit',
  'credit',
  'direction',
  'balance',
  'currency',
  'status',
  'merchant',
  'payer',
  'statement',
  'method',
  'category',
  'categoryGroup',
  'categoryType',
  'account',
  'accountType',
  'notes',
  'tags',
  'split',
  'splitAmount',
  'hidden',
  'needsReview',
  'business',
  'inBalanceFrom',
  'source',
  'shares',
] as const;
export type Field = (typeof FIELDS)[number];

/** The place of each field's column, counted from 0. */
export type Columns = Partial<Record<Field, number>>;

/** The headings of this app's own files. */
export const OWN_HEADINGS = {
  date: 'Date',
  merchant: 'Merchant',
  category: 'Category',
  account: 'Account',
  statement: 'Original Statement',
  notes: 'Notes',
  amount: 'Amount',
  tags: 'Tags',
  split: 'Split',
  categoryGroup: 'Category Group',
  categoryType: 'Category Type',
  accountType: 'Account Type',
  hidden: 'Hidden',
  needsReview: 'Needs Review',
  business: 'Business',
  inBalanceFrom: 'In Balance From',
} satisfies Partial<Record<Field, string>>;

export const OWN_BALANCE_HEADINGS = {
  date: 'Date',
  balance: 'Balance',
  account: 'Account',
  accountType: 'Account Type',
} satisfies Partial<Record<Field, string>>;

/** What banks and finance apps of many countries call their columns, the surest name first. Accents make no difference. */
const HEADINGS: Record<Field, RegExp[]> = {
  date: [
    /^date$/,
    /^(transaction|trans\.?|purchase|operation) ?date|^date of (transaction|purchase)/,
    /\bdate\b|^(when|day|time|timestamp|datetime|(created|completed)( at| on)?)$/,
  ],
  amount: [/^amount$/, /^(transaction |net |total |signed )?amount\b|^amt\b/, /^(sum|total)\b/],
  debit: [
    /^(debits?|amount debit|withdraw(als?|n)?|money out|paid out|outflow|spent|charges?|purchases?|expenses?|costs?|subtractions?)\b/,
    /^(soll|debe|cargo|uscite|af)$|^(d[ée]bito?|ut|uttag)\b|^(出金|支出|расход)/,
  ],
  credit: [
    /^(credits?|amount credit|deposits?|money in|paid in|inflow|received|income|earned|additions?)\b/,
    /^(haben|haber|abono|entrate|bij)$|^(cr[ée]dito?|inn?|insattning)\b|^(入金|收入|приход)/,
  ],
  // Known by its content alone: a column named "Type" can hold anything.
  direction: [],
  balance: [
    /^(balance|(running|closing|ending|account|current|available) (bal\.?|balance)|saldo|solde|残高|余额|остаток)/,
    /\bbalance$|\b(saldo|solde)\b/,
  ],
  currency: [
    /^(currency|wahrung|waehrung|devise|moneda|divisa|valuta|moeda|munt(soort)?|waluta|mena|para birimi|валюта|通貨|币种)( code)?$/,
    /^(account|transaction|source) currency$/,
  ],
  status: [/^(transaction |payment )?(status|state)$/],
  merchant: [
    /^(merchant|payee)$/,
    /^(merchant|payee|vendor|supplier|store|counter ?party|partner|recipient)( name| found)?$/,
    /^(empfae?nger|auftraggeber|begue?nstigter|zahlungsempfae?nger|beneficiaire|beneficiario|naam|mottagare)/,
    /^(name|title|payer|beneficiary|to\/from)\b/,
    // Beside the bank's own text, the description is what a finance app made of it.
    /^description$/,
  ],
  // These two are known only beside another column: see `findColumns`.
  payer: [],
  method: [],
  statement: [
    /^original (statement|description|name)|\bstatement as$/,
    /^(statement|bank|full|raw|extended) ?(text|description|details|memo)/,
    /^(transaction )?(description|details|detalhes|detalles|narrative|particulars|reference text)\b|^payment reference$/,
    /^(verwendungszweck|libelle|concepto|descripcion|descrizione|descricao|omschrijving|opis|popis|rubrik|ac[iı]klama|описание|内容|摘要)/,
    /\bdescription\b|^(narration|text|tekst|details|buchungstext)$/,
  ],
  category: [
    /^category$/,
    /^(sub-?category|category name|envelope|budget item|kategorie|categorie|categoria)$/,
    /\bcategory\b/,
  ],
  categoryGroup: [/^(category|master|parent) ?(group|category)$|^parent category$/],
  categoryType: [/^category type$/],
  account: [
    /^account$/,
    /^(account ?name|wallet)$/,
    /^(konto|auftragskonto|compte|cuenta|conto|rekening|from account|source account)\b/,
    /^account\b/,
  ],
  accountType: [/^account type$/],
  notes: [/^notes?$/, /^(memo|comments?|remarks?|notiz|mededelingen|notes?)\b/],
  tags: [/^tags?$/, /^(labels?|tags?)\b/],
  split: [/^split$/],
  splitAmount: [/^split ?amount$/],
  hidden: [/^(hidden|excluded?|ignored from)\b/],
  needsReview: [/^needs review$/],
  // See `findColumns`: others call the merchant so.
  business: [],
  inBalanceFrom: [/^in balance from$/],
  source: [/^funding source$/],
  shares: [
    /^((number|no\.?|#) of )?(shares|quantity|qty|units)$|^(stuck|stk|anzahl|nominale?|quantite|cantidad|quantita|aantal|antal)$/,
  ],
};

/** How money moved. Some banks tell only here that something was wages, or the bill of a card. */
const METHOD = /^(buchungstext|buchungsart|umsatz(typ|art)|vorgang|mutatiesoort|(tipo (de )?)?(operacion|movimiento))$/;

/** When something was booked, where another column says when it was bought. */
const BOOKED = /^(post|book|clear)(ed|ing)? (date|at|on)$|^date posted$/;

/** Who paid, where the column for the merchant only has who was paid. */
const PAYER = /^(zahlungspflichtige|(payer( name)?|ordenante)$)/;

/**
 * A blank, an underscore and a change of case all stand between words: "postedDate" and "posted_date" are "posted date". A
 * currency in brackets says nothing of the column.
 */
function toHeadingKey(heading: string) {
  const key = toNameKey(heading.replace(/([a-z])([A-Z])/g, '$1 $2').replace(/^[^\p{L}]+(?=\p{L})|_/gu, ' '))
    .normalize('NFD')
    .replace(/\p{M}/gu, '');
  return key.endsWith(')') && key.lastIndexOf('(') > 0 ? key.slice(0, key.lastIndexOf('(')).trimEnd() : key;
}

/** "Debit/Credit" is neither of them, but what holds both. */
const BOTH_SIDES = /\b(debit|withdrawal|out|soll|dr)\b.*\b(credit|deposit|in|haben|cr)\b|\bcredit\b.*\bdebit\b/;

/** The most specific fields choose first, so that "Category Group" is no category, and "Account Type" no account. */
const ORDER: Field[] = ['splitAmount', 'categoryGroup', 'categoryType', 'accountType', ...FIELDS];

/**
 * Recognises columns by their headings, besides those that are known. No column has two fields, and none has one that doesn't
 * fit what stands in it.
 */
export function findColumns(
  headings: readonly string[],
  fits: (field: Field, column: number) => boolean = () => true,
  known: Columns = {},
): Columns {
  const keys = headings.map(toHeadingKey);
  const columns = { ...known };
  const find = (field: Field, says: (key: string) => boolean) => {
    const taken = new Set(Object.values(columns));
    const found = keys.findIndex(
      (key, column) => !taken.has(column) && key.length < 60 && says(key) && fits(field, column),
    );
    if (found >= 0) columns[field] ??= found;
  };
  const surest = Math.max(...Object.values(HEADINGS).map(({ length }) => length));
  for (let rank = 0; rank < surest; rank++) {
    for (const field of ORDER) {
      const pattern = HEADINGS[field][rank];
      if (columns[field] === undefined && pattern)
        find(field, (key) => (BOTH_SIDES.test(key) ? field === 'amount' && rank === 1 : pattern.test(key)));
    }
  }
  if (columns.date !== undefined) find('inBalanceFrom', (key) => BOOKED.test(key));
  if (columns.merchant !== undefined) find('payer', (key) => PAYER.test(key));
  if (columns.statement !== undefined) find('method', (key) => METHOD.test(key));
  // Where nothing else names who was paid, this does.
  find(columns.merchant === undefined ? 'merchant' : 'business', (key) => key === 'business');
  return columns;
}
