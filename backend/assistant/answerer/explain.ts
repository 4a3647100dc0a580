import { choiceBlock, linkBlock } from '../blocks/blocks.ts';
import type { Answer } from '../types.ts';
import { normalize } from './correctSpelling.ts';
import { EXAMPLES } from './examples.ts';
import { compose } from './sentences.ts';

const NOTE =
  '*General information about the United States, not advice for your situation. Limits and rules change, so check them with the IRS or an adviser.*';

/** What no household's figures can tell. */
const explain = (subject: string, paragraphs: string[]): Answer => ({
  subject,
  content: [...paragraphs, NOTE].join('\n\n'),
});

const IRAS = explain('Traditional and Roth IRAs', [
  'Both are accounts for your retirement. They differ in **when you pay tax**.',
  [
    '- **Traditional IRA**: what you pay in may lower your taxable income now. You pay income tax when you take money out, and have to begin taking some out in your seventies.',
    '- **Roth IRA**: you pay in money that has already been taxed. What you take out in retirement is usually free of tax, and you never have to take any out. High incomes can’t pay in directly.',
  ].join('\n'),
  'A Roth tends to suit people who expect a higher tax rate later, a Traditional those who expect a lower one.',
]);

const COLLEGE = explain('Saving for college', [
  'There is no one best way, but these are the usual ones:',
  [
    '- **529 plan**: grows free of federal tax if the money pays for education. Many states add a tax break of their own.',
    '- **Coverdell account**: similar, also for school costs, but with a low yearly limit.',
    '- **Savings or brokerage account**: no tax break, and no strings attached if plans change.',
  ].join('\n'),
  'Starting early matters more than the kind of account. A savings goal here can keep track of it.',
]);

const HELP: Answer = {
  content: [
    'I answer questions from your household’s own figures, without a language model: about spending and income, transactions, accounts, investments and net worth, budget, recurring items and goals.',
    ...choiceBlock('What would you like to know?', EXAMPLES),
  ].join('\n\n'),
};

/** Another page looks for what could cost less. */
const SAVE_MORE = compose(
  'Where you could save',
  ['Advice looks through your recurring bills for what could cost less.'],
  linkBlock('/advice', 'Open Advice', 'See where you could save'),
);

const GREETING = /^(?:(?:hello|hi|hey|yo|good|morning|afternoon|evening|there)\b ?)+$/;
/** "Thanks" between two questions doesn't part them. */
const POLITE =
  /^(?:(?:thanks?|you|thx|a lot|yes|yeah|yep|sure|ok|okay|great|cool|nice|perfect|awesome|got it|hello|hi|hey|there)\b ?)+$/;
/** "That's a lot", "seems pretty low" */
const REMARK =
  /^(?:(?:wow|oh|hm+|ok) )*(?:thats|that is|that seems|that looks|its|seems|looks|sounds)(?: (?:quite|pretty|so|too|really|very|not|a))* (?:lot|much|high|low|good|bad|great|nice|crazy|fine|expensive|cheap)$/;

/** Each is told for a question that is about nothing else. */
const ANSWERS: [isMeant: RegExp, answer: Answer][] = [
  [GREETING, HELP],
  [POLITE, { content: 'Anytime! Ask me anything else about your money.' }],
  [REMARK, { content: 'You can go on from there: ask where it went, or how it compares with last month.' }],
  [
    /^(?:help|what can (?:you do|i ask(?: you)?)|(?:who|what) are you|how do you work|are you (?:an ai|a bot|a robot|human|real))$/,
    HELP,
  ],
  [/^(?=.*traditional)(?=.*roth)/, IRAS],
  [/\b(?:(?:save|saving) for (?:college|education)|college savings|a 529 plan)\b/, COLLEGE],
  [/\b(?:can|could|should) i (?:save|save more|save money|save more money|spend less|cut back|cut costs)$/, SAVE_MORE],
];

/** Answers what asks for no figure: a word of thanks, or something that is the same for every household. */
export function findExplanation(asked: string): Answer | undefined {
  const text = normalize(asked);
  return ANSWERS.find(([isMeant]) => isMeant.test(text))?.[1];
}
