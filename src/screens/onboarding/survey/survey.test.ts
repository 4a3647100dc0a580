/*
 * Checks how survey answers are turned into stored values and when a form counts as complete. The
 * tables call plain functions and validation schemas directly, so no screen is drawn and each row
 * stands alone. Conversions are checked in both directions, since an answer has to survive being
 * saved and read again.
 */
import {
  getCollaboratesOnFinancesValueFromAnswers,
  getCollaboratesWithFinancialAdvisorFromFinancesDetailedValue,
  getCollaboratesWithPartnerFromFinancesDetailedValue,
} from '../collaboration';
import {
  demographicsValidationSchema,
  getDemographicsValidationSchemaMobile,
  invitePartnerValidationSchema,
} from './demographics';
import { formatFinancialPrioritiesMutationInput, isOtherFinancialGoalOptionSelected } from './priorities';

test.each([
  [true, true, 'yes_with_partner_and_professional'],
  [true, false, 'yes_with_partner'],
  [false, true, 'yes_with_professional'],
  [false, false, 'no'],
])('partner %s and professional %s are stored as %s, and read back', (partner, professional, stored) => {
  // One stored value carries both answers, so writing it and reading either half back must agree
  // in all four combinations.
  expect(getCollaboratesOnFinancesValueFromAnswers(partner, professional)).toBe(stored);
  expect(getCollaboratesWithPartnerFromFinancesDetailedValue(stored)).toBe(partner);
  expect(getCollaboratesWithFinancialAdvisorFromFinancesDetailedValue(stored)).toBe(professional);
});

// The second row shows that a name which merely begins with "Other" doesn't count as the goal for
// own words.
test.each([
  ['OTHER', true, 'A boat'],
  ['Other things', false, null],
])('a goal named "%s" takes the own words: %s', (name, isOther, otherText) => {
  // "Save" is selected too, to show that the typed text goes to the other goal alone.
  const goals = {
    onboardingFinancialGoals: [
      { id: '1', name: 'Save' },
      { id: '2', name },
    ],
    userOnboardingFinancialGoals: [],
  };
  expect(isOtherFinancialGoalOptionSelected(goals, ['2'])).toBe(isOther);
  // The result follows the order of selection, '2' before '1', not the order of the goals.
  expect(formatFinancialPrioritiesMutationInput(goals, ['2', '1'], 'A boat')).toEqual([
    { onboardingFinancialGoal: '2', otherText },
    { onboardingFinancialGoal: '1', otherText: null },
  ]);
});

test.each([
  // through a provider, asked about side income, further values, valid
  [false, false, { name: 'Bo' }, true],
  [false, false, {}, false],
  [true, false, {}, true],
  [true, true, {}, false],
  [true, true, { hasSideIncomeOrBusiness: false }, true],
  [true, false, { manageWithPartner: undefined }, false],
])('the profile (%s, %s) with %j is valid: %s', (skipVerification, asksSideIncome, values, isValid) => {
  // Side income is required only when it is asked about, and the name only without a provider.
  const schema = getDemographicsValidationSchemaMobile(skipVerification, asksSideIncome);
  // The row's values are spread last, so an explicit `undefined` removes the default answer and
  // makes the profile invalid.
  expect(schema.isValidSync({ manageWithPartner: false, manageWithProfessional: false, ...values })).toBe(isValid);
});

test.each([
  [{ yes: false, no: true }, true],
  [{ yes: true, no: false }, true],
  [{ yes: false, no: false }, false],
  [undefined, false],
])('the check marks %j answer a question: %s', (manageWithPartner, isAnswer) => {
  // The remaining answers are valid, so `manageWithPartner` alone decides. A single mark, without
  // its counterpart, is enough.
  const answers = { name: 'Bo', manageWithProfessional: { yes: true }, hasSideIncomeOrBusiness: { no: true } };
  expect(demographicsValidationSchema.isValidSync({ ...answers, manageWithPartner })).toBe(isAnswer);
});

test('an invitation without an address is refused without a word', () => {
  // Matching the whole message matters: `toThrow('')` looks for a substring and would accept
  // whatever the message says.
  expect(() => invitePartnerValidationSchema.validateSync({ email: '' })).toThrow(
    expect.objectContaining({ message: '' }),
  );
});
