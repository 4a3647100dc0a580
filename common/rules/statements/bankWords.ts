import { normalize } from '../names.ts';

/**
 * What the words in a bank's text are there for. Some say how money moved: `sure` even alone, `done` only beside another, since
 * "Paid" may begin a name. `toward` joins that to who was paid, and `beside` stands among them. `matter` says what it was about
 * where nobody is named, and after `place` comes at most one. `label` leads up to a reference, and `reference` is one. A `filler`
 * tells no name from another.
 */
export type Meaning = 'sure' | 'done' | 'toward' | 'beside' | 'matter' | 'place' | 'label' | 'reference' | 'filler';

/** In the languages whose dates and headings are read, without accents, and as banks shorten them. */
const WORDS: Record<Meaning, string> = {
  sure: `
    pos point-of-sale eftpos fpos opos dda ach eft pur dbcrd dbt checkcard purchase purchase-at zelle osko bpay upi neft vis dd
    debit-card credit-card check-card bank-card direct-debit direct-credit bank-credit ach-credit electronic-credit preauthorized-credit pos-credit
    kartenzahlung lastschrift basislastschrift lastschr sdd uberweisung ueberweisung dauerauftrag gutschrift girocard umsatz elv
    prlv prlvm cb achat prelevement virement vir compra bizum adeudo transferencia bonifico pagamento
    bea betaalpas betaalautomaat incasso overboeking autogiro kortkop swish varekjøp nettgiro dankort`,
  done: `
    debit db cr crd dr ap payment payments paymnt pymnt pymt pmt pay paid autopay billpay deposit withdrawal withdrwl withdraw wd
    transfer xfer tfr trf sent received refund receipt transaction banking home-banking external preauthorized preauthorised
    recurring web inst instant visa mastercard maestro interac sepa
    paiement facture avoir recu emis europeen pago abono recibo devolucion anulacion favor con-tarjeta en-votre-faveur betalning køb kop`,
  toward: 'to from via de du des par en a an von van di da til fra fran',
  beside: `
    credit direct internet mobile digital electronic bill funds retail merchant contactless co pin signature with service
    faster standing order giro e c you carte-debit credito permanent instantanee inmediata movil con
    usd eur gbp cad aud nzd chf nok sek dkk`,
  matter: `
    savings checking chequing sav chk share shares brokerage check cheque fee cash money etransfer nomina factura fatura description
    venmo paypal vipps sumup zettle klarna`,
  place: 'atm bankomat geldautomat thank merci',
  label: `
    card carte tarj tarjeta online on authorized authorised date dated value no nr num number numero id conf confirmation trace
    cd orig entry aut auth ending in dato kl le fact acct account konto kartennr`,
  reference: 'ref reference mandate motif concepto buchungstext verwendungszweck ppd-id ccd-id web-id tel-id',
  filler: 'the and inc llc ltd com www http https',
};

const LISTED = (Object.keys(WORDS) as Meaning[]).flatMap((meaning) =>
  WORDS[meaning]
    .trim()
    .split(/\s+/)
    .map((word) => ({ word, meaning })),
);
const MEANINGS = new Map(LISTED.map(({ word, meaning }) => [word.replaceAll('-', ''), meaning]));
/** Those of several words: "debit-card" stands for "debit card" as well. */
export const PHRASES = LISTED.flatMap(({ word }) => (word.includes('-') ? word.replaceAll('-', '[ -]') : []));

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
