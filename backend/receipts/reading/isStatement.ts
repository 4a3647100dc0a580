/** What lists of an account or of wages say. One alone may stand on a receipt: gift cards have an ending balance, too. */
const SIGNS = [
  /\b(opening|beginning|starting|closing|ending)\b.*\b(balance|value)\b/i,
  /\b(available|current|new|statement) balance\b|\d available\b/i,
  /\bstatement (period|date|closing)\b|\baccount statement\b|\bstatement of\b/i,
  /\b(bank|credit union)(\W+n\.?a)?\W*$/im,
  /\baccount (activity|summary)\b/i,
  /\b(checking|savings account)\b/i,
  /\bwithdrawals?\b/i,
  /\bdeposits\b|\bdirect deposit\b/i,
  /\bminimum (payment|amount|due)\b/i,
  /\bcredit (limit|line)\b|\bavailable credit\b/i,
  /\bgross (pay|earnings)\b/i,
  /\bnet pay\b/i,
];

/** Whether a text is the statement of an account, or of wages: nobody has paid the sums that it names. */
export const isStatement = (text: string) => SIGNS.filter((sign) => sign.test(text)).length > 1;
