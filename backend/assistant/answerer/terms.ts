import { toWords } from '../tools/names.ts';
import type { Answer } from '../types.ts';
import { normalize } from './correctSpelling.ts';

/** The app's own words: what each means, and after a bar what else people call it. */
const TERMS = new Map(
  `
  A **pending** transaction has been made, but your bank hasn't posted it yet. Its amount may still change.
  A **recurring** item repeats, as a bill, a subscription or a paycheck does.
  What **needs review** waits until somebody in your household has looked at it. | review, to review, reviewed, unreviewed
  What is **uncategorized** has no category yet.
  A **transfer** moves money between your own accounts. It is neither income nor spending.
  A **rollover** carries what is left of a budget, or was overspent, into the next month. | roll over, carried over
  **Fixed** spending has to be paid each month and stays about the same, such as rent or insurance. | fixed expense
  **Flexible** spending changes from month to month, such as groceries or restaurants. | flex, flex budget, flex number, flexible expense
  **Non-Monthly** spending comes at least once a year, but not every month, such as travel or gifts. | non monthly expense
  A **category** says what money was spent on, or where it came from.
  A **budget** says what a month may cost, for each category or for all that is flexible.
  A **group** holds several categories, as Food & Dining holds Groceries and Restaurants. | category group
  A **tag** marks transactions of any category that belong together, such as those of a trip.
  A **merchant** is who was paid, or who paid you.
  A **rule** changes transactions as they arrive, for example their category.
  Your **net worth** is what you own less what you owe.
  Your **savings rate** is the share of your income that you didn't spend.
  Your **cash flow** is what came in, less what went out.`
    .trim()
    .split('\n')
    .flatMap((line) => {
      const [meaning = '', others] = line.trim().split(' | ');
      const names = [meaning.split('**')[1] ?? '', ...(others?.split(', ') ?? [])];
      return names.map((name) => [toWords(name).join(' '), meaning] as const);
    }),
);

const ASKS_FOR_MEANING =
  /^(?:what (?:does|do) (?:an? |the )?(.+) mean|what do you mean by (.+)|what counts as (?:an? )?(.+)|what does it mean (?:if|when) .+ (?:is|are) (.+)|(?:what is|whats|what are) an? (.+)|how do(?:es)? (?:an? |the )?(.+) work(?: here| in here)?|(?:what is |whats )?the difference between (.+) and (.+))$/;

/** "What does pending mean?", "What's the difference between a tag and a category?" */
export function explainTerms(text: string): Answer | undefined {
  const asked = ASKS_FOR_MEANING.exec(normalize(text))?.slice(1).filter(Boolean) ?? [];
  const meanings = asked.map((name) => TERMS.get(toWords(name.replace(/(?<=.) transactions?$/, '')).join(' ')));
  return meanings.length > 0 && meanings.every(Boolean) ? { content: meanings.join('\n\n') } : undefined;
}
