/*
 * Checks which steps are listed, which of them are ticked, and how the summary counts and words
 * them. Each case starts from a household that has done nothing and changes a few facts, so a
 * difference in the result comes from those facts. The items come straight from the pure
 * functions, with no rendering.
 */
import { Common_OnboardingChecklistDocument } from '@common/generated/graphql';
import { answerDocument } from '@common/mocks/answerDocument';
import { getChecklistItems, summarizeChecklist, type ChecklistOptions } from './checklist';

describe('the checklist', () => {
  // Profile fields and the desktop login are picked out because they sit deeper in the answer. All
  // other facts replace top-level fields.
  function getItems(
    { profile = {}, hasLoggedInOnDesktop = false, ...facts }: Record<string, unknown>,
    options?: ChecklistOptions,
  ) {
    // The default profile shares its finances with a partner, so the invitation depends on the
    // option alone unless a case says otherwise.
    const data = answerDocument(Common_OnboardingChecklistDocument, {
      hasAccounts: false,
      goalsV2: [],
      savingsGoals: [],
      householdInvites: [],
      budgetStatus: { hasBudget: false },
      me: {
        profile: {
          hasReviewedSpending: false,
          hasSeenCategoriesManagementTour: false,
          completedForecastOnboardingAt: null,
          collaboratesOnFinancesDetailed: 'yes_with_partner',
          hasSideIncomeOrBusiness: null,
          ...(profile as object),
        },
        userDevicesUsage: { hasLoggedInOnDesktop: !!hasLoggedInOnDesktop },
      },
      ...facts,
    });
    // No business is tracked in these cases, so that step is never ticked by the facts.
    return getChecklistItems({ ...data, hasBusiness: false }, options);
  }

  // A reviewed spending counts for nothing without an account. Savings goals count only while
  // their option is on, since the other list is read without it. A revoked invitation doesn't
  // count, but one that still stands beside it does.
  test.each([
    [{ profile: { hasReviewedSpending: true } }, {}, []],
    [{ hasAccounts: true, profile: { hasReviewedSpending: true } }, {}, ['add-account', 'review-spending']],
    [
      { savingsGoals: [{}], budgetStatus: { hasBudget: true } },
      { isSavingsGoalsEnabled: true },
      ['create-plan', 'create-goal'],
    ],
    [{ savingsGoals: [{}] }, {}, []],
    [{ householdInvites: [{ isRevoked: true }] }, { showInvitePartnerItem: true }, []],
    [
      { householdInvites: [{ isRevoked: true }, { isRevoked: false }] },
      { showInvitePartnerItem: true },
      ['invite-partner'],
    ],
    [{ hasLoggedInOnDesktop: true }, { showTryDesktopItem: true }, ['try-desktop']],
  ])('%j with %j completes %j', (facts, options, names) => {
    expect(
      getItems(facts, options)
        .filter((item) => item.completed)
        .map((item) => item.name),
    ).toEqual(names);
  });

  // Both options are on here, so it is the facts that keep the steps away.
  test('asks nobody to use the desktop, nor for a partner or a business that they don’t have', () => {
    const items = getItems(
      { profile: { collaboratesOnFinancesDetailed: 'no', hasSideIncomeOrBusiness: false } },
      { showInvitePartnerItem: true, showTryDesktopItem: true },
    );
    // The invitation and the desktop come after the goal in the list, so the goal being last
    // proves that both are missing.
    expect(items.at(-1)?.name).toBe('create-goal');
    expect(items.map(({ name }) => name)).not.toContain('track-business');
  });

  // The tick is set by hand on all items alike, which gives the two ends: nothing done, and
  // everything done including the business.
  test.each([
    [false, undefined, "Let's finish setting up your account"],
    [true, 'Bo', "Congratulations Bo, you've set up your account"],
    [true, undefined, "Congratulations, you've set up your account"],
  ])('all done %s, for %s: %s', (completed, name, titleCopy) => {
    const items = getItems({}).map((item) => ({ ...item, completed }));
    expect(summarizeChecklist(items, name).titleCopy).toBe(titleCopy);
  });

  // The untracked business drops out of both figures. With 7 items, 6 of 6 are done and there is
  // no next step. Once tracked, it is counted like the others, which makes 7 of 7.
  test('is finished without a business, and counts one that is tracked', () => {
    const items = getItems({}).map((item) => ({ ...item, completed: item.name !== 'track-business' }));
    const withBusiness = items.map((item) => ({ ...item, completed: true }));
    const { length } = items;
    expect(summarizeChecklist(items)).toMatchObject({
      completedCount: length - 1,
      stepCount: length - 1,
      next: undefined,
    });
    expect(summarizeChecklist(withBusiness)).toMatchObject({ completedCount: length, stepCount: length });
  });
});
