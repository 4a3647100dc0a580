import { lowerFirst } from 'es-toolkit';
import { toMarkdown } from '../../notifications/markdown.ts';
import type { Figure } from '../types.ts';
import { answerRequest, type Attempt, type Helpers } from './answerRequest.ts';
import { describeDays } from './ask.ts';
import { joinNames } from './findNames.ts';
import { listDays, type Request } from './request.ts';
import { bold, compose, tellFigure } from './sentences.ts';

/** "What share of our income goes to housing?", "What part of our debt is the car loan?" */
export async function tellShare(request: Request, helpers: Helpers): Promise<Attempt> {
  const { share, whole: named } = request;
  const [days] = listDays(request);
  const isOfDays = days && named.length === 0;
  // What was bought is a part of what was spent.
  const by = request.by === 'payment' ? undefined : request.by;
  const tell = request.tell === 'average' ? undefined : request.tell;
  const alone = { ...request, by, tell, share: undefined, whole: [], all: request.all ?? ('year' as const) };
  // "Our savings rate" is what was saved of the income.
  const isSaved = request.about.includes('saving');
  const isSpent = share === 'income' && request.about.includes('spending') && request.of.length === 0;
  const isOfSaving = (isSaved || isSpent) && named.length === 0 && !days;
  if (by) return {};
  const side = isOfSaving ? ['income' as const] : share === 'any' || !share ? request.about : [share];
  const only = request.only.filter((each) => each !== days);
  const all = await answerRequest(
    { ...alone, about: side, of: isOfDays || isOfSaving ? request.of : named, only },
    helpers,
  );
  const sum = all.answer?.figure;
  if (!sum || sum.amount <= 0) return { doubt: all.doubt };
  if (request.of.length === 0 && !days && !isOfSaving) return {};
  const subject = all.answer?.subject ?? '';
  const isName = all.names?.some((name) => subject.startsWith(name));
  const ofWhat = toMarkdown(isName ? subject : lowerFirst(subject).replace(': ', ' for '));
  // "Restaurants as a share of food" are a part of it by themselves, and what housing takes of an income is spent.
  for (const about of isOfSaving ? [request.about] : share === 'any' ? [side] : [side, ['spending' as const]]) {
    const ask = (of: Request['of']) => answerRequest({ ...alone, about, of }, helpers);
    const both = await ask([...request.of, ...named]);
    // "Stocks" are all that a brokerage holds as well, and no part of that.
    const isPart = named.length === 0 || both.names?.some((name) => !all.names?.includes(name));
    const { answer, names = [] } = both.answer && isPart ? both : await ask(request.of);
    const part = answer?.figure;
    if (!part || answer.isNothing || (part.amount > sum.amount && !about.includes('worth')) || part.unit !== sum.unit)
      continue;
    const own = names.filter((name) => !all.names?.includes(name));
    const what = isOfSaving
      ? isSaved
        ? 'saved'
        : 'spent'
      : isOfDays
        ? `on ${describeDays(days)}`
        : `for ${joinNames(own.map(toMarkdown))}`;
    const figure: Figure = {
      amount: Number(((100 * part.amount) / sum.amount).toFixed(1)),
      unit: 'percent',
      say: (amount, rest = '') => `${bold(amount, 'percent')}${rest} of ${ofWhat} is ${what}`,
      when: part.when,
    };
    const rest = request.tell === 'average' ? ' on average' : '';
    const told = `${figure.say(figure.amount, rest)}: ${bold(part.amount, part.unit)}.`;
    const sentences = [told, tellFigure(sum), answer.note];
    return { request, names, answer: { ...compose(answer.subject ?? '', sentences), figure } };
  }
  return {};
}
