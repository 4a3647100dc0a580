/*
 * Gives fixed replies to questions that need none of the household's figures. The asked text is
 * cut into clauses and joined again, and its normalized form runs down a table of patterns in
 * which the first match wins. What no pattern takes goes on to the explanations of terms, and last
 * to a check for text that says nothing. The answers are built once, when the module loads, and
 * the same objects are returned each time, so a caller mustn't change them. Undefined means that
 * nothing here fits.
 */
import { choiceBlock } from '../blocks/blocks.ts';
import type { Answer } from '../types.ts';
import { joinClauses, saysNothing, splitClauses } from './clauses.ts';
import { normalize } from './correctSpelling.ts';
import { EXAMPLES } from './examples.ts';
import { explainTerms } from './terms.ts';

/**
 * The outer asterisks set the whole note in italics, so its wording can't hold asterisks of its
 * own. It is added by `explain` alone: answers written out as plain objects go without it.
 */
const NOTE =
  '*General information about the United States, not advice for your situation. Limits and rules change, so check them with the IRS or an adviser.*';

/** What no household's figures can tell. */
const explain = (subject: string, paragraphs: string[]): Answer => ({
  subject,
  content: [...paragraphs, NOTE].join('\n\n'),
});

/**
 * The two items are joined by a single line break, since `explain` puts a blank line between
 * paragraphs and would part the list. The pattern asks for both "traditional" and "roth", in
 * either order.
 */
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

const CREDIT_SCORE = explain('Credit scores', [
  'Scores run from 300 to 850. **670 and more is good**, from 740 on great, and from 800 on excellent.',
  'They rise as long as bills are paid on time and little of each card’s limit is used. Looking at your own score doesn’t lower it.',
]);

/**
 * The pieces of the choice block are spread, so that each is set off by a blank line like the
 * sentence before it.
 */
const HELP: Answer = {
  content: [
    'I answer questions from your household’s own figures, without a language model: about spending and income, transactions, accounts, investments and net worth, budget, recurring items and goals.',
    ...choiceBlock('What would you like to know?', EXAMPLES),
  ].join('\n\n'),
};

const SOURCE: Answer = {
  content:
    'It is what your household’s own screens show, from the transactions and balances that you or your banks entered. Accounts tells when each was last updated.',
};

/** "Thanks" between two questions doesn't part them. */
const GO_ON: Answer = {
  content: 'Ask me anything else about your money: where it went, or how it compares with last month.',
};

/**
 * The whole text has to be made of these words: "good morning" is a greeting, and "hi what did we
 * spend" goes on to the later patterns.
 */
const GREETING = /^(?:(?:hello|hi|hey|yo|good|morning|afternoon|evening|there)\b ?)+$/;
/** Each is told for a question that is about nothing else. */
const ANSWERS: [isMeant: RegExp, answer: Answer][] = [
  [GREETING, HELP],
  [
    /^(?:(?:hello|hi|hey|ok|so) )*(?:help|what (?:else )?(?:can|could|should) (?:you (?:do|help (?:me )?with|tell me)|i ask)(?: (?:you|here|in here|about))*|(?:who|what) are you|how do you work|are you (?:an ai|a bot|a robot|human|real))$/,
    HELP,
  ],
  [
    /^(?:are you (?:really |very )?sure(?: about (?:it|that|this))?|how do you know(?: it| that| this)?|can i trust (?:it|that|this|you)|(?:is (?:it|that|this)|are these) (?:accurate|correct|right|true|up to date)|(?:no )?(?:its|it|thats|that|this|you)(?: are| is)?(?: not| cant be| isnt| doesnt (?:look|seem|sound))? (?:correct|right|true|wrong))$/,
    SOURCE,
  ],
  [/^(?:no(?: thanks| thank you)?|never ?mind|forget (?:it|that)|nothing(?: else)?)$/, GO_ON],
  [/^(?=.*traditional)(?=.*roth)/, IRAS],
  [
    /\b(?:an? (?:good|bad) (?:credit |fico )?score|(?:improve|raise|boost|build|fix|repair) .*\b(?:score|credit)$|score .*\bhurt)\b/,
    CREDIT_SCORE,
  ],
  [/\b(?:(?:save|saving) for (?:college|education)|college savings|a 529 plan)\b/, COLLEGE],
];

/** Answers what asks for no figure: a word of thanks, or something that is the same for every household. */
export function findExplanation(asked: string): Answer | undefined {
  // The patterns are written in lower case and without apostrophes ("isnt"), so they need the
  // normalized text, while `explainTerms` gets the question before that step.
  const question = joinClauses(splitClauses(asked));
  const text = normalize(question);
  return (
    ANSWERS.find(([isMeant]) => isMeant.test(text))?.[1] ??
    explainTerms(question) ??
    (saysNothing(asked) ? GO_ON : undefined)
  );
}
