/*
 * Checks the rules that turn insights into what the advice screens show: savings, groups, the
 * overall state, numbered steps and merchant logos. These are plain function calls on made-up
 * insights, with no rendering and no server. The clock is fixed for the whole file, because
 * grouping counts days from today.
 */
import { InsightStatusEnum, RunStatusEnum } from '@common/generated/graphql';
import { makeInsight } from './advice.fixtures';
import { getInsightDisplayMerchants, getRemainingPotentialFromActiveInsights, getSavingsForInsight } from './insights';
import { groupInsights } from './state/groupInsights';
import { getInsightsState, InsightsState } from './insightsState';
import { getDiyStepsFromActions, getStepLink } from './steps/steps';

// With no zone in the string this is local time, so today is 10 March wherever the tests run.
jest.useFakeTimers({ now: new Date('2026-03-10T15:00:00') });

const { NEW, IN_PROGRESS, COMPLETED, DENIED } = InsightStatusEnum;

// A completed insight counts the 12 that was captured and leaves nothing. One in progress counts
// its estimate of 50, even though 12 is already captured.
test.each([
  [COMPLETED, 12, 0],
  [IN_PROGRESS, 50, 50],
])('%s with 12 captured of 50 counts %d, and leaves %d', (status, saving, left) => {
  const insight = makeInsight({ status, capturedSavingsLow: 12, savingsEstimateLow: 50 });
  expect(getSavingsForInsight(insight)).toBe(saving);
  expect(getRemainingPotentialFromActiveInsights([insight])).toBe(left);
});

// Both limits are inclusive: 17 March is 7 days off and 9 April is 30, while 18 March and 10 April
// fall into the next group. When the first group is empty, the next one takes over the label for
// upcoming charges. An overdue date goes with the others.
test.each<[string, (string | null)[], string[]]>([
  [
    'all ranges',
    ['2026-03-10', '2026-03-17', '2026-03-18', '2026-04-09', '2026-04-10'],
    [
      'Upcoming charges, Over the next week: 2',
      'More opportunities, Over the next month: 2',
      'All other opportunities: 1',
    ],
  ],
  [
    'no charge this week, and one that is overdue',
    ['2026-03-09', '2026-03-25'],
    ['Upcoming charges, Over the next month: 1', 'All other opportunities: 1'],
  ],
  ['nothing that is due', [null, 'soon'], ['Opportunities: 2']],
])('groups %s', (_, dates, expected) => {
  const insights = dates.map((nextChargeDate) => makeInsight({ nextChargeDate }));
  const groups = groupInsights({ insights, totalCapturedSavings: 0 });
  const words = groups.map(
    ({ label, subtitle, insights: { length } }) => `${[label, subtitle].filter(Boolean).join(', ')}: ${length}`,
  );
  expect(words).toEqual(expected);
});

test('completed and dismissed ones follow, with what was saved in all', () => {
  // The statuses go in backwards, so the order of the result can't come from the input. The
  // completed total is the 99 passed in, not the 20 estimated, and the denied one counts 0.
  const insights = [DENIED, COMPLETED, NEW].map((status) => makeInsight({ status, savingsEstimateLow: 20 }));
  expect(groupInsights({ insights, totalCapturedSavings: 99 })).toMatchObject([
    { status: 'active', total: 20 },
    { status: 'completed', total: 99 },
    { status: 'denied', total: 0 },
  ]);
});

/**
 * Opted in, with a completed run that found nothing. The rows below override just what they are
 * about, so the empty override shows the state of this base.
 */
const OPTED_IN = {
  isOptedIn: true,
  isOptingIn: false,
  isGenerating: false,
  latestRunStatus: RunStatusEnum.COMPLETED,
  isLatestRunOnNothing: false,
  hasError: false,
  insights: [],
  completedInsightCount: 0,
};

// Several rows set competing inputs to pin which one wins: an error beats opting in, and insights
// beat a failed run. A single dismissed insight still gives HasOpportunities.
test.each([
  [InsightsState.Error, { hasError: true, isOptingIn: true }],
  [InsightsState.Generating, { isOptedIn: false, isOptingIn: true }],
  [InsightsState.Onboarding, { isOptedIn: false }],
  [InsightsState.NoOpportunities, {}],
  [InsightsState.NothingToCheck, { isLatestRunOnNothing: true }],
  [InsightsState.RunFailed, { latestRunStatus: RunStatusEnum.FAILED }],
  [InsightsState.HasOpportunities, { latestRunStatus: RunStatusEnum.FAILED, insights: [{ status: DENIED }] }],
  [InsightsState.AllCompleted, { insights: [{ status: COMPLETED }], completedInsightCount: 1 }],
  [InsightsState.HasOpportunities, { insights: [{ status: NEW }], completedInsightCount: 1 }],
])('%s', (state, inputs) => expect(getInsightsState({ ...OPTED_IN, ...inputs })).toBe(state));

test('steps are numbered through all actions, and only web addresses are links', () => {
  // Each step claims number 7, so the 1, 2, 3 expected below can only come from renumbering.
  const action = (order: number, ...titles: string[]) => ({
    order,
    merchantPlaybook: { id: '1', diySteps: titles.map((title) => ({ title, step_number: 7 })) },
  });
  const steps = getDiyStepsFromActions([action(2, 'A', 'B'), action(1, 'C'), { order: 3, merchantPlaybook: null }]);
  expect(steps.map(({ title, step_number: number }) => `${number} ${title}`)).toEqual(['1 C', '2 A', '3 B']);
  expect(['https://a.example', 'javascript:alert(1)', null].map((url) => getStepLink({ url }))).toEqual([
    'https://a.example',
    undefined,
    undefined,
  ]);
});

test('a merchant is drawn once, with its own logo', () => {
  // 'reader' equals 'Reader ' once case and spaces are ignored, so the insight's own logo stands
  // for both. The blank name is dropped, while Post stays without a logo.
  const relatedMerchants = [
    { name: 'reader', logoUrl: 'other' },
    { name: ' ', logoUrl: 'blank' },
    { name: 'Post', logoUrl: null },
  ];
  const insight = makeInsight({ merchantNameDisplay: 'Reader ', merchantLogoUrl: 'own', relatedMerchants });
  expect(getInsightDisplayMerchants(insight)).toEqual([{ logoUrl: 'own' }, { logoUrl: null }]);
});
