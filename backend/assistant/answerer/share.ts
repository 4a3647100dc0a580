import { difference, lowerFirst, omit } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import type { Figure } from '../types.ts';
import { answerRequest, type Attempt, type Helpers } from './answerRequest.ts';
import { describeDays } from './ask.ts';
import { difference as subtract } from '../tools/readMoney.ts';
import { isFlow } from './continueRequest.ts';
import { joinNames } from './findNames.ts';
import { listDays, type Request } from './request.ts';
import { bold, compose, tellFigure } from './sentences.ts';

/**
 * "What share of our income goes to housing?", "What part of our debt is the car loan?" A savings rate below the lowest is told as
 * what was saved, or how much more was spent than earned.
 */
export async function tellShare(request: Request, helpers: Helpers, lowestRate = 0): Promise<Attempt> {
  const { share, about, of, whole: named, only, by, tell } = request;
  const [days] = listDays(request);
  // "Our savings rate" is what was saved of the income.
  const isSaved = about.includes('saving');
  const isOfSides = isSaved || (share === 'income' && of.length === 0 && !days);
  // "What percent of the mortgage have we paid?" names only the whole.
  const isOfWhole = !days && /^(?:part|percent(?:age)?|share)$/.test(of[0]?.lead ?? '');
  const isOfOther = tell === 'often' || (by && by !== 'payment') || (isSaved && days);
  if (isOfWhole || isOfOther) return {};
  const alone: Request = { ...omit(request, ['by', 'share', 'tell']), whole: [], all: request.all ?? 'year' };
  const side = isOfSides ? ['income' as const] : share === 'any' || !share ? about : [share];
  const outer = { about: side, of: days || isOfSides ? of : named, only: only.filter((each) => each !== days) };
  const all = await answerRequest({ ...alone, ...outer }, helpers);
  const sum = all.answer?.figure;
  if (!sum || (sum.amount <= 0 && !isSaved)) return { doubt: all.doubt };
  const subject = all.answer?.subject ?? '';
  const isName = all.names?.some((name) => subject.startsWith(name));
  const ofWhat = toMarkdown(isName ? subject : lowerFirst(subject).replace(': ', ' for '));
  // "Restaurants as a share of food" are a part of it by themselves, and what housing takes of an income is spent.
  for (const inner of isOfSides || share === 'any' || !isFlow(request) ? [about] : [side, ['spending' as const]]) {
    const { answer, names = [] } = await answerRequest({ ...alone, about: inner, of: [...of, ...named] }, helpers);
    const own = joinNames(difference(names, all.names ?? []).map(toMarkdown));
    const part = answer?.figure;
    if (isSaved && part && (sum.amount <= 0 || part.amount < lowestRate * sum.amount))
      return { request, names, answer };
    const what = isOfSides ? (isSaved ? 'saved' : 'spent') : days ? `on ${describeDays(days)}` : own && `for ${own}`;
    // "Stocks" are all that a brokerage holds as well, and what one has is no part of what one earns.
    if (!part || !what || answer.isNothing || part.isLevel !== sum.isLevel) continue;
    const figure: Figure = {
      amount: Number(((100 * part.amount) / sum.amount).toFixed(1)),
      unit: 'percent',
      say: (amount, rest = '') => `${bold(amount, 'percent')}${rest} of ${ofWhat} is ${what}`,
      when: part.when,
    };
    const told = `${figure.say(figure.amount, tell === 'average' ? ' on average' : '')}: ${bold(part.amount)}.`;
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
  const ofMonth: Request = { ...asked, only: [], rest: undefined, periods: [], tell: 'average', by: 'month' };
  const request: Request = isSupposed ? { ...ofMonth, about: ['spending'] } : asked;
  const { answer, ...attempt } = await answerRequest(request, helpers);
  const { figure, subject = '' } = answer ?? {};
  if (!figure || figure.unit) return attempt;
  const usual = isSupposed ? await answerRequest({ ...ofMonth, about: ['saving'], of: [] }, helpers) : {};
  const saved = usual.answer?.figure?.amount;
  const [factor, name] = TIMES[times];
  const amount = Math.round(figure.amount * factor * 100) / 100;
  const say = (sum: number, rest = '') => `${name} is ${bold(sum)}${rest}`;
  const then = saved !== undefined && bold(subtract(saved + figure.amount, amount));
  const content = compose(subject, [
    tellFigure(figure),
    factor > 0 && `${say(amount)}.`,
    then && `You would save ${then} a month instead of ${bold(saved)}.`,
  ]);
  return {
    ...attempt,
    request: { ...request, times },
    answer: { ...content, figure: { ...figure, amount, say, when: '' } },
  };
}
