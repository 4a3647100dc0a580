/*
 * Runs each password through all the rules at once, so a row lists everything it lacks.
 */
import { PASSWORD_RULES } from './passwords.ts';

// 126 letters and "1~" make 128 characters, the longest allowed. Only ASCII digits and symbols
// count.
test.each([
  ['abcde1!', ['must be at least 8 characters']],
  ['abcdef1!', []],
  [`${'a'.repeat(126)}1~`, []],
  [`${'a'.repeat(127)}1~`, ['must be at most 128 characters']],
  ['abcdef٣!', ['must contain at least 1 number']],
  ['abcdé 1€', ['must contain at least 1 symbol']],
])('password %# lacks %j', (password, problems) => {
  const found = Object.values(PASSWORD_RULES).flatMap((findProblem) => findProblem(password) ?? []);
  expect(found).toEqual(problems);
});
