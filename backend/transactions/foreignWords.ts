/**
 * What banks write in the other languages whose dates and headings are read. Only what means the same in all of them:
 * "rente" is interest in one, and a pension in another. Accents and umlauts are often missing, except where a word
 * would become another.
 */
const words = (...patterns: string[]) => new RegExp(String.raw`(?<!\p{L})(${patterns.join('|')})(?!\p{L})`, 'iu');

const MOVE = [
  'umbuchung|dauerauftrag|(ü|ue?)ber(trag|weisung)',
  'vir(ement)?|traspaso|transfer[eê]ncia|trf|bonifico|giroconto',
  'overboeking|overschrijving|[oö]verf[oö]ring|overf[oø]r(sel|ing)',
].join('|');
const SAVINGS = [
  'tagesgeld(konto)?|spar(e?konto|buch)|opsparing|spaarrekening',
  'livret|compte [eé]pargne|cuenta (de )?ahorros?|(conto|libretto) (di )?risparmio|poupan[cç]a',
].join('|');

export const FOREIGN = {
  wages: words(
    '(monats|netto)?gehalt(s?(zahlung|eingang))?|(monats|netto)?lohn(zahlung)?',
    '(dienst)?bez(ü|ue?)ge',
    'salaires?|paie|n[oó]minas?|sueldos?|sal[aá]rios?|stipendio?',
    // "Ordenado por" is whoever ordered a transfer.
    'ordenado(?! por)',
    // "Loon" alone is also a part of names.
    'salaris(betaling)?|(netto|maand)loon|loonbetaling',
    'l[öø]nn?(overf[oø]rsel)?|wynagrodzenie|mzda|maaş|зарплата|заработная плата',
    String.raw`\p{L}*(給与|給料|工资)\p{L}*`,
  ),
  interest: words(
    '(haben|guthaben)?zins(en|gutschrift)|int[eé]r[eê]ts|inter[eé]s(es)?|interessi|juros',
    '(spaar|credit)rente|rentebijschrijving|ränta|odsetki|利息',
    'dividende[ns]?|dividendos?|dividendi',
  ),
  moneyBack: words(
    String.raw`\p{L}*erstatt(ung)?|storno|retoure|remb(ts?|oursements?)?|avoir|cr[eé]dit carte bancaire|reembolso|devoluci[oó]n|rimborso|estorno`,
    'abono (de )?compra',
    'terugbetaling|[åa]terbetalning|zwrot',
  ),
  fee: words('geb(ü|ue?)hr(en)?|frais|comisi[oó]n(es)?|commissioni?|comiss[aã]o'),
  move: words(MOVE),
  cash: words(
    'bargeld(aus|ein)zahlung|geldautomat|retrait (dab|especes|gab)|cajero|(ritiro|prelievo)( bancomat)?',
    'levantamento|geldopname|geldautomaat|kontantuttag|minibank|wyp[lł]ata z bankomatu',
  ),
  ownAccount: words(
    String.raw`(${MOVE})(?!\p{L}).{0,20}(?<!\p{L})(${SAVINGS})`,
    'giroconto (da|a|su) (mio )?conto',
    'virement interne|trasp(aso)?\\.? propios?|(traspaso|transfer[eê]ncia) entre (mis )?c(ue|o)ntas( pr[oó]pias)?',
  ),
  /** The whole name of a savings account. */
  savings: new RegExp(String.raw`^(\p{L}+ )?(${SAVINGS})$`, 'iu'),
  /** A text that says nothing else: an airline's "Umbuchung" is another flight. */
  ownMove: /^\P{L}*((umbuchung|giroconto)\P{L}*)+$/iu,
  cardBill: words(
    'kreditkarten(ab)?rechn(ung)?|creditcard ?afrekening|addebito (saldo )?carta di credito',
    'liquidaci[oó]n (de )?tarjeta (de )?cr[eé]dito|fatura (de |do )?cart[aã]o',
    '(paiement carte|d[eé]bit|carte d[eé]bit) diff[eé]r[eé]e?',
  ),
  /** What came in on a card. */
  paidIn: words(
    'zahlung (dankend )?erhalten|zahlungseingang|paiement (re[cç]u|merci)|pago recibido',
    'pagamento (recebido|ricevuto)|betaling ontvangen',
  ),
};
