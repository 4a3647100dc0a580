import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import type { Account } from '../accounts/accounts.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import { FOREIGN } from './foreignWords.ts';

/** "Payment" as banks write it, who shorten each word in their own way: also "paymnt", "pymt" and "pmt". */
const PAYMENT = String.raw`(re)?pa?y?me?n?t`;
const PAY = String.raw`(e-?|auto-? ?|bill ?)?${PAYMENT}s?|e-?pay|auto ?pay|bill ?pay|direct debit|ddr?`;
const MOVE = String.raw`transfer|trans?fe?r|x-?fer|tfe?r|trf|trsf`;
const CREDIT_CARD = String.raw`credit ?(cards?|crd)|cr ?(cards?|crd)`;
const CARD_SERVICES = String.raw`card ?(member )?(serv|srvc)\w*`;
/** What may stand for the number of an account or a card, or after it. */
const NUMBER = String.raw`[\s\dx*.#-]`;

const either = (...patterns: string[]) =>
  new RegExp(patterns.map((pattern) => String.raw`\b(${pattern})`).join('|'), 'i');

// "Card payment to Tesco" is a purchase, and so is a "Visa payment" that names a shop.
const CARD_BILL = either(
  String.raw`(${CREDIT_CARD})${NUMBER}*((bill|online|web|mobile) )?(${PAY})\b`,
  String.raw`(${PAY}|${MOVE}) to (my )?(${CREDIT_CARD}|crd(?= ?[\dx*])|${CARD_SERVICES})\b`,
  // A purchase names the card that paid as well.
  String.raw`(?<!card )payment to ((?!(with|using|by|from|via|on)\b)[^\s\d]+ ){0,3}card ending\b`,
  String.raw`(${PAY}|${MOVE}) to (my )?(visa|master ?card)( card)?( ending( in)?)?${NUMBER}*\d{4}$`,
  String.raw`(${CARD_SERVICES})\b.{0,20}\b(${PAY})\b`,
);
/** A name that ends with the card that was paid, and so names no shop: "Visa payment 1234" */
const CARD_NAME = either(
  String.raw`(credit ?cards?)${NUMBER}*$`,
  String.raw`(visa|master ?card) (pre-?auth\w* )?(${PAY})${NUMBER}*$`,
);
const REFERENCE = /\s(?:(?:ppd|ccd|web|tel) )?id\b/i;

const OWN = String.raw`(sav|svgs?|sv|c(h(ec)?)?k|isa)(?=${NUMBER}*(\d|$))|savings?|checking|chequing|money market|brokerage|share \d+`;
/** A word after an account's number that says whose it is, or what for. "On", "via" and the like don't. */
const PAYEE = String.raw`(?!(on|from|via|conf|trans|id|\w+ app\b(?!\W+[a-z])|(for|ref)\w*\W+\S*\d))[a-z]`;
// Somebody else may have a checking account at the same bank, but hardly anybody is paid into savings.
const OWN_ACCOUNT = either(
  String.raw`(${MOVE}|standing order)\b[^a-z]*(ref\b[\s#\w]{0,20}|dr\W+pc )?(to|fro?m?) (my )?` +
    String.raw`((${OWN})\b|((acc(oun)?t|a\/c)\b( ending( in)?)?)?${NUMBER}*\d{3}(?!${NUMBER}*${PAYEE}))`,
  String.raw`(${MOVE}|withdrawal|deposit)\b.{0,20} (to|from) (\S+ ){1,3}(savings\b|(pot|vault)$)`,
  String.raw`deposit from (\S+ ){0,3}checking\b`,
  String.raw`savings (${MOVE})${NUMBER}*$`,
);
/** The whole name of a savings account, as nobody else is called. */
const SAVINGS = /^(to )?(my )?savings( account)?$/i;
/** How wallets name the money that they take from a bank. */
const DRAWN = /\bbank deposit to\b/i;
const SERVICES = String.raw`\b(zel(le)?|venmo|paypal|cash ?app|apple cash|interac|western union)\b`;
const BETWEEN_PEOPLE = new RegExp(SERVICES, 'i');
const EACH_SERVICE = new RegExp(SERVICES, 'gi');
/** What people send each other in Canada, and any transfer online at some other banks. */
const E_TRANSFER = /\be-?transfer\b/i;
const TO_OWN = either(String.raw`(${MOVE}) (to|fro?m?) (my )?(${OWN})\b`);
const WIRE = /\bwire\b/i;
const FEE = /\b(fees?|surcharge)\b/i;
const PURCHASE = /\b(purchase|pos)\b/i;

const PAID_IN = either(
  String.raw`(auto-? ?|e-?|direct ?)?${PAYMENT}\b`,
  // Some phones and shops call their wallet "Pay" too.
  String.raw`(auto|e|direct|bill|online|mobile|web)-? ?pay\b`,
  String.raw`thank you\b`,
  String.raw`(${MOVE})\b.* from\b`,
);
const TRANSFER = either(String.raw`(${MOVE})\b`);
const MONEY_BACK = /\b(refund|return|returned|reversal|reversed|rebate|cash ?back|chargeback)\b/i;
const INTEREST = either(
  String.raw`(interest|intr?st|dividend)\b`,
  String.raw`int\.? (paid|earned|credit|${PAYMENT})\b`,
);
const WAGES = /\b(payroll|salary|wages?|(net|transfer) pay|pay ?che(ck|que)|dir(ect)? ?dep(osit)?)\b/i;

export const isBetweenPeople = (text: string) =>
  BETWEEN_PEOPLE.test(text) || (E_TRANSFER.test(text) && !TO_OWN.test(text));

/** Lists the services in a text through which people are paid: "PAYPAL INST XFER" names PayPal. */
export const listServices = (text: string) =>
  (text.match(EACH_SERVICE) ?? []).map((name) => name.toLowerCase().replace(/\s/g, ''));

type Line = Pick<Entry, 'merchant' | 'statement' | 'cents'> & Partial<Pick<Entry, 'method'>>;

/** What kind of account a line is on, as far as that is known. */
export type AccountKind = Pick<Account, 'isAsset'> & Partial<Pick<Account, 'type' | 'subtype'>>;

/** The accounts for retirement, by their subtypes. */
const FOR_RETIREMENT = ['st_401k', 'st_403b', 'ira', 'roth', 'pension'];
/** A tax that was paid. "Pre-tax" and "tax-free" only say what kind of money it was. */
const TAX = /(?<!\b(pre|after|post|non)[- ]?)\btax(es)?\b(?![- ](free|deferred|sheltered))|\bwithholding\b/i;
/** What the text of a withdrawal may say if it paid for something, and isn't a transfer. */
const PAID_BY_WITHDRAWAL: readonly ReturnType<typeof findSaid>[] = ['something else', 'purchase', 'check', 'bill'];

export const isForRetirement = ({ subtype = '' }: Pick<AccountKind, 'subtype'>) => FOR_RETIREMENT.includes(subtype);

/**
 * Finds the category of a bank's line if its text says that it is income or a transfer. Purchases are for the household
 * to sort. But wages without a category would count as refunds, and lower what was spent.
 */
export function findKind(
  { merchant, statement, method = '', cents }: Line,
  { isAsset, type, subtype }: AccountKind,
): SystemCategory {
  const text = `${merchant} ${method} ${statement}`;
  const says = (...patterns: RegExp[]) => patterns.some((pattern) => pattern.test(text));
  const isMoneyBack = says(MONEY_BACK, FOREIGN.moneyBack);
  if (!isAsset) {
    // What else comes in on a card is money back.
    return cents > 0 && !isMoneyBack && says(PAID_IN, FOREIGN.paidIn) ? 'credit_card_payment' : 'uncategorized';
  }
  if (!says(FEE, FOREIGN.fee, PURCHASE)) {
    const [name = ''] = (merchant || statement).split(REFERENCE);
    if (says(CARD_BILL, FOREIGN.cardBill) || CARD_NAME.test(name)) return 'credit_card_payment';
    if (cents < 0 && [SAVINGS, FOREIGN.savings].some((pattern) => pattern.test(name.trim()))) return 'transfer';
    // Where a name stands beside it, the words for a transfer have a column of their own.
    const isOwnMove = [method, statement].some((part) => FOREIGN.ownMove.test(part));
    if ((isOwnMove || says(OWN_ACCOUNT, DRAWN, FOREIGN.ownAccount)) && !isBetweenPeople(text) && !says(WIRE))
      return 'transfer';
  }
  // A withdrawal is a transfer, also if less arrives elsewhere since tax was kept.
  if (cents < 0 && isForRetirement({ subtype }) && !TAX.test(text)) {
    return PAID_BY_WITHDRAWAL.includes(findSaid(text, cents, { isAsset })) ? 'uncategorized' : 'transfer';
  }
  if (cents <= 0 || isMoneyBack) return 'uncategorized';
  if (says(WAGES, FOREIGN.wages)) return 'paychecks';
  // Beside a name, a column for the kind only says how somebody paid.
  const told = readName(merchant || statement).isNobody ? text : `${merchant} ${statement}`;
  if (TRANSFER.test(told) && !isBetweenPeople(text)) return 'transfer';
  if (says(INTEREST, FOREIGN.interest)) return 'interest';
  // What is paid into such an account was earned elsewhere.
  return type === INVESTMENT_TYPE ? 'transfer' : 'other_income';
}

/** Whether shares were bought or sold. Dividends may come with a number of shares as well, and are no trade. */
export const isTrade = (entry: Line & { hasShares?: boolean }, { type }: { type: string }) =>
  type === INVESTMENT_TYPE && entry.hasShares === true && findKind(entry, { isAsset: true }) !== 'interest';

const CASH = /\b(atm|cash (withdrawal|deposit|dispensed)|cashpoint)\b/i;
const CHECK = /\bche(ck|que)s?\b(?! ?card)/i;
/**
 * The text of a bill that the bank pays for its customer, to whoever is named beside it. The payment of a card is a
 * transfer.
 */
const BILL = /^(?!.*\bcards?\b).*(\bbill ?pay(ment)?\b|\bpayment (\W*\d+ )?to\b)/i;

/**
 * Finds out what a text says of its money: that it moved between accounts of one's own, that a wallet took it from a
 * bank, that it was sent to somebody, or what else it was. Absent where it says nothing.
 */
export function findSaid(text: string, cents: number, { isAsset }: { isAsset: boolean }) {
  if (DRAWN.test(text)) return 'drawn';
  if (isBetweenPeople(text)) return 'between people';
  const kind = findKind({ merchant: '', statement: text, cents }, { isAsset });
  if (kind === 'credit_card_payment') return 'paid a card';
  if (kind === 'transfer' && cents < 0) return 'moved';
  const says = (...patterns: RegExp[]) => patterns.some((pattern) => pattern.test(text));
  if (says(CASH, FOREIGN.cash)) return 'cash';
  if (says(FEE, FOREIGN.fee) || kind === 'paychecks' || kind === 'interest') return 'something else';
  if (says(MONEY_BACK, FOREIGN.moneyBack)) return 'refund';
  if (says(PURCHASE)) return 'purchase';
  if (isAsset && says(CHECK)) return 'check';
  if (cents < 0 && says(BILL) && !readName(text).isNobody) return 'bill';
  return kind === 'transfer' ? 'moved' : says(TRANSFER, FOREIGN.move) ? 'sent' : undefined;
}

/** How wallets write that money came from a bank, or went there, where they don't call it a transfer. */
const MOVED_BY_WALLET = /\b(cash(ed)? ?(in|out)|add(ed)? (cash|money|funds)|withdrawal|(card|bank) deposit)\b/i;

/**
 * Finds out what a wallet's text says of its money, as `findSaid` does. A wallet names whoever was paid, so what says nothing else is a
 * payment, and so is what sounds like a fee, wages or interest.
 */
export function findSaidByWallet(text: string, cents: number) {
  const said = findSaid(text.replace(EACH_SERVICE, ' '), cents, { isAsset: true });
  if (said && said !== 'something else') return said;
  return !said && MOVED_BY_WALLET.test(text) ? 'moved' : 'between people';
}
