/*
 * Checks that a follow-up question is filled with the name, amount or time that was told before
 * it. The cases share one history of two questions, of which only the later has an answer.
 */
import { fillPronouns } from './fillPronouns.ts';
import { EMPTY } from './readRequest.ts';

/**
 * The figure needs a function here, but the replacements take its amount and not this wording.
 */
const say = (amount: number) => `You spent $${amount}`;
const told = [
  { request: { ...EMPTY, of: [{ text: 'Kestrel' }] } },
  {
    request: { ...EMPTY, of: [{ text: 'savings' }] },
    answer: { content: 'You have $45.50 since December 15, 2026.', figure: { amount: 45.5, say, when: '' } },
  },
];

// "There" becomes “savings” because the latest question with a name counts, not “Kestrel”. The
// amount comes from the number, hence $45.5 and not $45.50.
test.each([
  ['how much is in there now', 'how much is in “savings” now'],
  ['What did we buy there?', 'What did we buy “savings”?'],
  ['has it gone up since May', 'has “savings” gone up since May'],
  ['is there enough for all of that', 'is there enough for $45.5'],
  ['can we pay that', 'can we pay $45.5'],
  ['how long would that last us?', 'how long would $45.5 last us?'],
  ['how long would it take to save that', 'how long would it take to save $45.5'],
  ['is there enough there', 'is there enough “savings”'],
  ['what did we buy since then', 'what did we buy since December 15, 2026'],
  ['what did we buy that month', 'what did we buy in December 2026'],
  // Here it is the answer itself, or no thing at all.
  ['is that a lot', undefined],
  ['what did they both cost', undefined],
  ['how much of that was food', undefined],
  ['is there anything to pay', undefined],
])('%s', (sentence, expected) => {
  // Only the first reading is compared, and an empty list gives undefined.
  expect(fillPronouns(sentence, told, '2026-12-27')[0]).toBe(expected);
});
