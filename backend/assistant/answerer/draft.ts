import { uniq } from 'es-toolkit';
import { chooseNarrower, shiftTo } from './periods.ts';
import type { Field, Request, Saying, Sayings } from './request.ts';
import type { Piece } from './takeApart.ts';

/** A request that is still being read. */
export interface Draft extends Request {
  after?: Sayings['after'];
  /** How many names were said before "share". */
  namedBefore?: number;
}

/** Said beside a later one of the same field, or one that isn't here, these say nothing more: "how many payments a month". */
const VAGUE =
  'tell list, tell paid, tell sum, tell held, tell average, by payment, by anything, change state, change any, refer maybe, refer back, rest kept'.split(
    ', ',
  );

const rankOf = (saying: Saying) => (VAGUE.includes(saying) ? VAGUE.indexOf(saying) : VAGUE.length);

export function placeSaying(draft: Draft, saying: Saying): Draft | undefined {
  const [field, value] = saying.split(/ (.*)/) as [Field, never];
  if (field === 'never') return undefined;
  // "Is that more than we earned?" holds an income against something else than that, which isn't said here.
  if (draft.after === 'than' && field === 'about' && draft.about.length === 0) return undefined;
  // "More than last month" holds against what comes next, and "more than we earned last month" doesn't.
  const after = draft.after === 'than' ? undefined : draft.after;
  // A question may be about spending and a budget, and be of refunds on weekends.
  if (field === 'about' || field === 'only') return { ...draft, after, [field]: uniq([...draft[field], value]) };
  if (field === 'share')
    return { ...draft, share: draft.share ?? value, namedBefore: draft.namedBefore ?? draft.of.length };
  // "Last week compared to the week before"
  const [period] = draft.periods;
  if (field === 'beside' && value !== 'now' && period)
    return { ...draft, than: { ...draft.than, periods: [shiftTo(period, value)] } };
  const said = draft[field];
  const [before, now] = [said ? rankOf(`${field} ${said}` as Saying) : -1, rankOf(saying)];
  if (said !== value && before === now) return undefined;
  return before > now ? draft : { ...draft, [field]: value };
}

function placeName(draft: Draft, name: Request['of'][number]): Draft {
  const { after, except, than, of } = draft;
  // "Without the mortgage, what did housing cost?" leaves out one of the two.
  if (after === 'except' && (except.length === 0 || name.isListed))
    return { ...draft, except: [...except, { ...name, isListed: true }] };
  if (after === 'than') return { ...draft, after: undefined, than: { ...than, of: [...than.of, name] } };
  return { ...draft, of: [...of, name] };
}

function placePeriod(draft: Draft, period: Request['periods'][number]): Draft {
  const { after, than, periods, change } = draft;
  if (after === 'than') return { ...draft, after: undefined, than: { ...than, periods: [...than.periods, period] } };
  // "Before Christmas this month" is one period: the part that both have in common.
  const last = periods.at(-1);
  // "October with last October" names two.
  const isAgain = change && last?.startDate === period.startDate && last?.endDate === period.endDate;
  const narrower = last && !isAgain ? chooseNarrower(last, period) : undefined;
  return { ...draft, periods: narrower ? [...periods.slice(0, -1), narrower] : [...periods, period] };
}

/** The draft with one more piece in its place, or nothing where it has none. */
export function place(draft: Draft, piece: Piece, text: string): Draft | undefined {
  // Purchases and car payments are made, and no income.
  const isOfPayments = draft.by === 'payment' || /\bpayments?$/i.test(draft.of.at(-1)?.text ?? '');
  if (isOfPayments && /^ma[dk]e$/i.test(text)) return draft;
  if (piece.kind === 'sayings')
    return piece.sayings.reduce<Draft | undefined>((said, saying) => said && placeSaying(said, saying), draft);
  if (piece.kind === 'name') return placeName(draft, { text, ...piece.name });
  if (piece.kind === 'period') return placePeriod(draft, piece.period);
  const isSaid = Object.keys(piece.said).some((field) => draft[field as keyof typeof piece.said] !== undefined);
  return isSaid ? undefined : { ...draft, ...piece.said };
}
