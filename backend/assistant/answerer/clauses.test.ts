/*
 * Checks which parts of a message splitClauses takes as a question and which as a mere remark.
 * Each row pairs a message with its clauses written back as one line, remarks in brackets, and
 * that line has to match exactly.
 */
import { splitClauses } from './clauses.ts';

// A closing "Isn't it?" is turned into a question mark before the split, so that row expects a
// shorter text. Where every clause is a remark, the whole message comes back as one question,
// without brackets.
test.each([
  // What is only stated stands in brackets.
  ["I'm worried about our debts. Are they going down?", "[I'm worried about our debts.] Are they going down?"],
  ['im at the store how much is left for groceries', '[im at the store] how much is left for groceries'],
  ['How much went to charity? I need it for taxes', 'How much went to charity? [I need it for taxes]'],
  ['my boss asked, what did I earn', '[my boss asked,] what did I earn'],
  ['can you help me? what do we owe', '[can you help me?] what do we owe'],
  ['the internet is so slow, what do we pay for it', '[the internet is so slow,] what do we pay for it'],
  ['Our dog ate a sock. How much was the vet?', '[Our dog ate a sock.] How much was the vet?'],
  ["Seems like gas is cheaper now. Isn't it?", 'Seems like gas is cheaper now?'],
  ['applying for a loan, what is our credit score', '[applying for a loan,] what is our credit score'],
  ['One question before bed, did we pay the gym?', '[One question before bed,] did we pay the gym?'],
  // These limit the question, or are all of it.
  ['how much did we spend? I mean only groceries', 'how much did we spend? I mean only groceries'],
  ['how much did we spend? not counting rent', 'how much did we spend? not counting rent'],
  ['in november, how much did we spend', 'in november, how much did we spend'],
  ['transactions that were over 100, show them', 'transactions that were over 100, show them'],
  ['how much did the car, insurance and gas cost', 'how much did the car, insurance and gas cost'],
  ['Parking, gas and coffee this month', 'Parking, gas and coffee this month'],
  ['were we over budget', 'were we over budget'],
  ['we ate out a lot in november', 'we ate out a lot in november'],
])('%s', (text, expected) => {
  // Two questions side by side are joined by a plain space, so a split between them doesn't show
  // here.
  const clauses = splitClauses(text).map((clause) => (clause.isRemark ? `[${clause.text}]` : clause.text));
  expect(clauses.join(' ')).toBe(expected);
});
