import { toMerchantWords } from '../transactions/statements.ts';

const WORD = /\p{L}[\p{L}.'’]*/gu;
const VOWEL = /[aeiouy]/i;
/** "U.S.", which is said letter by letter. */
const INITIALS = /^(?:\p{L}\.){2,}$/u;
const SHORT = 4;

function toUsualCase(word: string) {
  // Nobody can say "CVS" as a word.
  if ((/^[a-z]+$/i.test(word) && !VOWEL.test(word)) || INITIALS.test(word)) return word;
  return word.slice(0, 1) + word.slice(1).toLowerCase();
}

const isAllCapitals = (name: string) => name === name.toUpperCase();

/** A name as people write it. Many banks only have capitals, which is also how some short names are written. */
const writeAsName = (name: string) =>
  isAllCapitals(name) && name.length > SHORT ? name.replace(WORD, toUsualCase) : name;

/** What banks write before a name, in their files more than in what they send: how and when something was paid. */
const METHODS = [
  /^(recurring |online |contactless |pre-?authori[sz]ed )*(purchase|payment|transfer) authori[sz]ed on\b/i,
  /^(recurring |contactless )?((debit|credit|check|visa|master|bank) ?)?card (purchase|payment|transaction|debit)( with pin)?\b/i,
  /^orig co name:/i,
  /^(visa|mastercard|maestro) (debit |credit )?(purchase|payment)\b/i,
  /^(check ?card|point of sale|pos|eftpos)( (purchase|withdrawal|w\/d|debit))?\b/i,
  /^interac purchase\b/i,
  // The end of a card's number, and the day.
  /^\d{4} \d{1,2}[a-z]{3}\d{2}\b(?= )/i,
  /^(avoir )?(paiement par carte|paiement cb|achat cb|carte(?= +x?\d)|facture carte( du)?|cr[ée]dit carte bancaire)(?=\s)/i,
  /^(virement en votre faveur|pr[ée]l[èe]vement)(?=\s)/i,
  /^vir(ement)?( sepa| inst)* re[çc]u (\d+ )?\/?de:?(?=\s)/i,
  /^vir(ement)?(\s+([ée]mis|re[çc]u|web|sepa|permanent|instantan[ée]|de))*(?=\s)/i,
  /^(auftraggeber|empf(ä|ae?)nger):(?=\s)/i,
  /^(kartenzahlung|lastschrift|pagamento pos|betaalautomaat)(?=\s)/i,
  /^((devoluci[óo]n|abono|anulaci[óo]n) (de )?)?compra (en|(con )?(tarjeta|tarj\.?)( en)?)(?=\s)/i,
  /^(compra(?=.*\btarj)|pago (m[óo]vil )?en)(?=\s)/i,
  /^transferencia (inmediata )?(de|a favor de)(?=\s)/i,
];
/** "X1234", "5402XXXXXXXX1234" */
const CARD_FIRST = /^\s*\d*[x*]+\d{4}(?=\s)/i;
/** The day of a purchase, by which each would be another merchant's. */
const DAY = /\s\d{1,2}[/.-]\d{1,2}(?:[/.-]\d{2,4})?(?=\s|$)/g;
const DAY_FIRST = /^[\s:;,-]*(?:\d{4}(?:\d\d)?\s|\d{1,2}[/.-]\d{1,2}(?:[/.-]\d{2,4})?\s)?[\s:;,-]*/;
/** Some banks write the name, the town and the state under each other or in columns. */
const GAP = /[\r\n]+| {3,}| , /;
/** What the payment was for, or the card that paid, which follow the name. */
const PURPOSE =
  /\s(?:buchungstext|kto\/iban|motif|des|desc date):|\scard ?[x*#]*\d{4}\b|\s\/(?:motif|ben|ref)\b|\scarte (?:num[ée]ro\b|\d)|,\s(?:tarj|concepto)/i;
const REFERENCE =
  /\s(?:(?:ppd|ccd|web|tel|orig) )?(?:id|ref|reference|trace)\b[ .:#]|\s(?:transaction|conf(?:irmation)?) ?[#:]/i;
/** What follows the name of a shop that numbers its orders: "AMZN Mktp US*2K4AB1XY2" */
const ORDER = /(?<=[^*]{5})\*\s?(?=[a-z]*\d)[a-z\d]{5,}\b/i;
const MAX_LENGTH = 500;

/** The words of a bank's text that name the merchant. */
function findName(text: string) {
  const whole = text.slice(0, MAX_LENGTH).trim();
  const method = METHODS.find((pattern) => pattern.test(whole));
  const [first = ''] = (
    method ? whole.replace(method, '').replace(CARD_FIRST, '').replace(DAY_FIRST, '') : whole
  ).split(GAP);
  const [name = ''] = first.replace(DAY, '').split(ORDER)[0]!.split(REFERENCE);
  return toMerchantWords(name.split(PURPOSE)[0] ?? '');
}

/** What to call a merchant that a bank or another app names so, in a statement's line or a column of its own. */
export function toMerchantName(merchant: string, statement: string) {
  // A name in capitals comes from a bank as well, whatever its column is called.
  const isOfBank = !merchant || merchant === statement || isAllCapitals(merchant);
  return writeAsName((isOfBank && findName(merchant || statement)) || merchant || statement);
}
