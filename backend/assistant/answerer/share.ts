import { lowerFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import type { Figure } from '../types.ts';
import { answerRequest, type Attempt, type Helpers } from './answerRequest.ts';
import { describeDays } from './ask.ts';
import { difference } from '../tools/readMoney.ts';
import { isFlow } from './continueRequest.ts';
import { joinNames } from './findNames.ts';
import { listDays, type Request } from './request.ts';
import { bold, compose, tellFigure } from './sentences.ts';

/** "What share of our income goes to housing?", "What part of our debt is the car loan?" */
export async function tellShare(request: Request, helpers: Helpers): Promise<Attempt> {
  // "How much of our income comes from the businesses?"
  if (request.by === 'business')
    return tellShare({ ...request, by: undefined, of: [...request.of, { text: 'business' }] }, helpers);
  const { share, about, of, whole: named, only, by, tell } = request;
  const [days] = listDays(request);
  // "Our savings rate" is what was saved of the income.
  const isSaved = about.includes('saving');
  const isSpent = share === 'income' && about.includes('spending') && of.length === 0;
  const isOfSides = (isSaved || isSpent) && named.length === 0 && !days;
  const isOfDays = days && named.length === 0;
  // What was bought is a part of what was spent.
  // "What percent of the mortgage have we paid?" names only the whole.
  const isOfWhole = !isOfDays && named.length === 0 && /^(?:part|percent(?:age)?|share)$/.test(of[0]?.lead ?? '');
  if ((by && by !== 'payment') || isOfWhole || (of.length === 0 && !days && !isOfSides)) return {};
  const alone: Request = {
    ...request,
    by: undefined,
    tell: tell === 'average' ? undefined : tell,
    share: undefined,
    whole: [],
    all: request.all ?? 'year',
  };
  const side = isOfSides ? ['income' as const] : share === 'any' || !share ? about : [share];
  const outer = { about: side, of: isOfDays || isOfSides ? of : named, only: only.filter((each) => each !== days) };
  const all = await answerRequest({ ...alone, ...outer }, helpers);
  const sum = all.answer?.figure;
  if (!sum || sum.amount <= 0) return { doubt: all.doubt };
  const subject = all.answer?.subject ?? '';
  const isName = all.names?.some((name) => subject.startsWith(name));
  const ofWhat = toMarkdown(isName ? subject : lowerFirst(subject).replace(': ', ' for '));
  // "Restaurants as a share of food" are a part of it by themselves, and what housing takes of an income is spent.
  for (const inner of isOfSides || share === 'any' || !isFlow(request) ? [about] : [side, ['spending' as const]]) {
    const { answer, names = [] } = await answerRequest({ ...alone, about: inner, of: [...of, ...named] }, helpers);
    const own = names.filter((name) => !all.names?.includes(name)).map(toMarkdown);
    // "Stocks" are all that a brokerage holds as well, and no part of that.
    const part = named.length === 0 || own.length > 0 ? answer?.figure : undefined;
    // What one has is no part of what one earns.
    if (!answer || !part || answer.isNothing || part.unit !== sum.unit || part.isLevel !== sum.isLevel) continue;
    if ((part.amount < 0 && !isSaved) || (part.amount > sum.amount && !inner.includes('worth'))) continue;
    const what = isOfDays ? `on ${describeDays(days)}` : `for ${joinNames(own)}`;
    const figure: Figure = {
      amount: Number(((100 * part.amount) / sum.amount).toFixed(1)),
      unit: 'percent',
      say: (amount, rest = '') =>
        `${bold(amount, 'percent')}${rest} of ${ofWhat} is ${isOfSides ? (isSaved ? 'saved' : 'spent') : what}`,
      when: part.when,
    };
    const told = `${figure.say(figure.amount, tell === 'average' ? ' on average' : '')}: ${bold(part.amount, part.unit)}.`;
    return {
      request,
      names,
      answer: { ...compose(answer.subject ?? '', [told, tellFigure(sum), answer.note]), figure },
    };
  }
  return {};
}

const TIMES = { half: [0.5, 'Half of that'], double: [2, 'Twice that'], none: [0, 'Nothing of that'] } as const;

/** "Half the electric bill", "What if daycare doubles?", "What would we have left each month without it?" */
export async function tellTimes({ times = 'half', ...asked }: Request, helpers: Helpers): Promise<Attempt> {
  const isSupposed = asked.only.includes('supposed') || asked.about.includes('saving');
  const alone: Request = { ...asked, only: [], rest: undefined, periods: [], tell: 'average', by: 'month' };
  const request: Request = isSupposed ? { ...alone, about: ['spending'] } : asked;
  const { answer, ...attempt } = await answerRequest(request, helpers);
  const { figure, subject = '' } = answer ?? {};
  if (!figure || figure.unit) return attempt;
  const usual = isSupposed ? await answerRequest({ ...alone, about: ['saving'], of: [] }, helpers) : {};
  const saved = usual.answer?.figure;
  const [factor, name] = TIMES[times];
  const amount = Math.round(figure.amount * factor * 100) / 100;
  const say = (sum: number, rest = '') => `${name} is ${bold(sum)}${rest}`;
  const content = compose(subject, [
    tellFigure(figure),
    factor > 0 && `${say(amount)}.`,
    saved &&
      `You would save ${bold(difference(saved.amount + figure.amount, amount))} a month instead of ${bold(saved.amount)}.`,
  ]);
  return {
    ...attempt,
    request: { ...request, times },
    answer: { ...content, figure: { ...figure, amount, say, when: '' } },
  };
}
