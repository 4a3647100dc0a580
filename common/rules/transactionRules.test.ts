/*
 * Checks what `findAmountProblem` says of amounts at the edges of what it accepts: a cent passes
 * and 0 doesn't, while a range may begin at 0 but not end where it begins.
 */
import { findAmountProblem } from './transactionRules.ts';

// With "between", the `value` of 5 is ignored: without both bounds it is still "Value required".
test.each([
  [{ operator: 'equals', value: 0.01 }, undefined],
  [{ operator: 'less_than', value: 0 }, 'The amount must be above $0'],
  [{ operator: 'greater_than', value: null }, 'Value required'],
  [{ operator: 'between', value: 5, valueRange: { lower: 0, upper: 0.01 } }, undefined],
  [{ operator: 'between', value: 5, valueRange: { lower: 10 } }, 'Value required'],
  [{ operator: 'between', value: 5, valueRange: null }, 'Value required'],
  [{ operator: 'between', valueRange: { lower: 10, upper: 10 } }, 'The first amount must be below the second'],
])('%j: %s', (condition, problem) => {
  expect(findAmountProblem(condition)).toBe(problem);
});
