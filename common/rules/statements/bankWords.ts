import { normalize } from '../names.ts';

/** What the words in banks' texts are there for. In the languages whose dates and headings are read, as banks shorten them. */
const WORDS = {
  /** How money moved, in words that are the bank's even alone. */
  sure: `
    pos point-of-sale eftpos fpos opos dda pur-ap ach eft dbcrd dbt checkcard purchase purchase-at bill-pay zelle osko bpay upi
    neft vis dd zel zelle-db zelle-cr withdrawal-debit-card debit-card-credit debit-card credit-card check-card bank-card
    direct-debit direct-credit bank-credit ach-credit
    electronic-credit preauthorized-credit pos-credit
    kartenzahlung lastschrift basislastschrift lastschr sdd uberweisung ueberweisung dauerauftrag gutschrift girocard
    prlv prlvm cb achat prelevement virement vir vir-inst emis-web recu-de en-votre-faveur
    compra compra-con bizum adeudo transferencia transferencia-de favor-de con-tarjeta bonifico pagamento
    betaalpas betaalautomaat incasso overboeking autogiro kortkop varekjøp nettgiro dankort`,
  /** How money moved, in words that count beside another one only, since "Paid" may begin a name. */
  done: `
    debit payment payments paymnt pymnt pymt pmnt pmt pur autopay paid deposit withdrawal withdrwl withdraw wd
    transfer xfer tfr trf sent received rcvd pending refund receipt transaction visa mastercard maestro interac sepa
    paiement facture avoir recu emis europeen pago abono abono-de recibo devolucion anulacion
    betalning køb kop`,
  /** What joins these to whoever was paid. */
  toward: 'to from via par en von an til fra',
  /** What stands among them, or begins a name: "Direct Energy". */
  beside: `
    credit db cr crd dr ap pay inst instant direct internet banking home-banking external recurring preauthorized preauthorised
    mobile web digital electronic td bill funds retail merchant contactless co pin signature with service faster standing order
    return giro you e c of de du des a con favor bea swish umsatz elv permanent perm instantane inmediata movil
    usd eur gbp cad aud nzd chf nok sek dkk`,
  /** What it was about, where nobody is named. */
  matter: `
    savings checking chequing sav chk ck share shares brokerage check cheque draft fee cash money etransfer nomina factura fatura
    description sumup zettle`,
  /** Services whose name stands in the place of whoever was paid through them. */
  service: 'venmo paypal vipps klarna',
  /** Words after which a place may be named, but nobody who was paid. */
  place: 'atm bankomat geldautomat thank merci',
  /** What leads up to a reference. */
  label: `
    card carte tarj tarjeta online on authorized authorised date dated value no nr num number numero id conf confirmation trace
    cd orig entry aut auth ending in dato kl le fact acct account konto kartennr`,
  /** Words that begin a reference. */
  reference: `
    ref reference mandate motif concepto buchungstext verwendungszweck ihr-einkauf-bei ppd-id ccd-id web-id tel-id`,
  /** Words that tell no name from another. */
  filler: 'the and inc llc ltd com www http https mr mrs ms miss hr herr frau',
};

export type Meaning = keyof typeof WORDS;

const LISTED = (Object.keys(WORDS) as Meaning[]).flatMap((meaning) =>
  WORDS[meaning]
    .trim()
    .split(/\s+/)
    .map((word) => ({ word, meaning })),
);
const MEANINGS = new Map(LISTED.map(({ word, meaning }) => [word.replaceAll('-', ''), meaning]));
/** Entries of the list that have several words: "debit-card" stands for "debit card" as well. */
export const PHRASES = LISTED.flatMap(({ word }) => (word.includes('-') ? word.replaceAll('-', '[ /-]{1,2}') : []));

const WORD = /[^\s\d/.,;()[\]{}#:*-]+/gu;

/** Finds "CREDIT", "e-Transfer", "PMT-WEB," and "Überweisung" in the list. */
export function findMeaning(text: string) {
  if (/^[a-z]+$/i.test(text)) return MEANINGS.get(text.toLowerCase());
  const parts = normalize(text.toLowerCase(), 'NFD').replace(/\p{M}/gu, '').match(WORD) ?? [];
  const whole = MEANINGS.get(parts.join(''));
  if (whole || parts.length < 2) return whole;
  const meanings = parts.map((part) => MEANINGS.get(part));
  if (meanings.includes(undefined)) return undefined;
  return meanings.includes('sure') ? 'sure' : meanings[0];
}
