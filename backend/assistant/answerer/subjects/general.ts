import { choiceBlock, linkBlock } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { readCreditScores } from '../../tools/readCreditScores.ts';
import { compose, formatDay } from '../sentences.ts';
import { EXAMPLES } from '../examples.ts';
import type { Subject } from '../subject.ts';

const NOTE =
  '*General information about the United States, not advice for your situation. Limits and rules change, so check them with the IRS or an adviser.*';

/** What no household's figures can tell. */
const explain = (subject: string, paragraphs: string[]) => () =>
  Promise.resolve({ subject, content: [...paragraphs, NOTE].join('\n\n') });

export const ira: Subject = {
  about: [['ira']],
  also: ['compare', 'difference'],
  told: ['compare', 'difference'],
  answer: explain('Traditional and Roth IRAs', [
    'Both are accounts for your retirement. They differ in **when you pay tax**.',
    [
      '- **Traditional IRA**: what you pay in may lower your taxable income now. You pay income tax when you take money out, and have to begin taking some out in your seventies.',
      '- **Roth IRA**: you pay in money that has already been taxed. What you take out in retirement is usually free of tax, and you never have to take any out. High incomes can’t pay in directly.',
    ].join('\n'),
    'A Roth tends to suit people who expect a higher tax rate later, a Traditional those who expect a lower one.',
  ]),
};

export const college: Subject = {
  about: [['college']],
  also: ['advice'],
  told: ['advice'],
  answer: explain('Saving for college', [
    'There is no one best way, but these are the usual ones:',
    [
      '- **529 plan**: grows free of federal tax if the money pays for education. Many states add a tax break of their own.',
      '- **Coverdell account**: similar, also for school costs, but with a low yearly limit.',
      '- **Savings or brokerage account**: no tax break, and no strings attached if plans change.',
    ].join('\n'),
    'Starting early matters more than the kind of account. A savings goal here can keep track of it.',
  ]),
};

export const thanks: Subject = {
  about: [['thanks']],
  also: [],
  answer: () => Promise.resolve({ content: 'Anytime! Ask me anything else about your money.' }),
};

export const help: Subject = {
  about: [['help'], ['greeting']],
  also: [],
  answer: () =>
    Promise.resolve({
      content: [
        'I answer questions from your household’s own figures, without a language model: about spending and income, transactions, accounts, investments and net worth, budget, recurring items and goals.',
        ...choiceBlock('What would you like to know?', EXAMPLES),
      ].join('\n\n'),
    }),
};

/** Another page looks for what could cost less. */
export const savingTips: Subject = {
  about: [['saveMore']],
  also: [],
  answer: () =>
    Promise.resolve(
      compose(
        'Where you could save',
        ['Advice looks through your recurring bills for what could cost less.'],
        linkBlock('/advice', 'Open Advice', 'See where you could save'),
      ),
    ),
};

export const creditScore: Subject = {
  about: [['creditScore']],
  also: ['howMuch', 'change', 'doing', 'more', 'less', 'have'],
  told: ['change', 'doing', 'more', 'less'],
  async answer({ runTool }) {
    const { data } = await useTool(runTool, readCreditScores, {});
    const own = data.find(({ isAsker }) => isAsker);
    if (!own)
      return compose('Credit score', ['You don’t follow your credit score yet. A card of the dashboard does that.']);
    const { score, date, before } = own;
    const change = before && score - before.score;
    return compose('Credit score', [
      `Your credit score was **${score}** on ${formatDay(date)}.`,
      before &&
        `On ${formatDay(before.date)} it was ${before.score}${change ? `, so it ${change > 0 ? 'rose' : 'fell'} by ${Math.abs(change)}` : ''}.`,
    ]);
  },
};
