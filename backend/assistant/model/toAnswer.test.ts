import { toAnswer, withoutThoughts } from './toAnswer.ts';

test.each([
  ['<think>She asks for $5.</think>\n\nHello', 'Hello'],
  ['<think>She asks', ''],
  ['She asks for it.\n</think>\nHello', 'Hello'],
  ['Hello <THINKING>maybe</THINKING>you <thi', 'Hello you'],
  ['Less than <$5', 'Less than <$5'],
])('of %j, %j is for the member', (written, words) => {
  expect(withoutThoughts(written)).toBe(words);
});

test.each([
  ['You spent $1,234.', true],
  ['You spent 80 € on it.', true],
  ['Du hast 1.250 ausgegeben.', true],
  ['Spend 50% in 2026 on 3 things at 4.25%.', false],
])('%j names amounts: %s', (words, isTold) => {
  const note = 'The language model wrote these amounts without looking at your accounts.';
  expect(toAnswer(words, false).includes(note)).toBe(isTold);
  expect(toAnswer(words, true)).toBe(words);
});
