/*
 * Checks how applyDraft merges one person's edits with rows that somebody else has saved since.
 */
import { DashboardWidgetName } from '@common/constants/dashboard';
import { applyDraft, type WidgetRow } from './widgetRows';

const { PLAN, GOALS, RECAP, ADVICE } = DashboardWidgetName;

/** An enabled widget, or with false one that is switched off. */
const row = (widgetName: DashboardWidgetName, enabled = true): WidgetRow => ({ widgetName, enabled });

test.each([
  ['switched one', [row(PLAN, false), row(GOALS)], [row(GOALS, false), row(PLAN, false), row(RECAP)]],
  ['moved one', [row(GOALS), row(PLAN)], [row(GOALS, false), row(PLAN), row(RECAP)]],
  ['changed nothing', [row(PLAN), row(GOALS)], [row(GOALS, false), row(PLAN), row(RECAP)]],
])('who has %s keeps that, also when somebody else has saved others', (_, rows, shown) => {
  // Somebody else has put GOALS first, switched it off and added RECAP. An unmoved draft takes
  // this order; a moved one keeps its own, with RECAP last.
  const saved = [row(GOALS, false), row(PLAN), row(RECAP)];
  expect(applyDraft(saved, { from: [row(PLAN), row(GOALS)], rows })).toEqual(shown);
});

test('widgets that were not there yet come last', () => {
  // GOALS and PLAN have places 0 and 1. ADVICE is not in the draft, gets place 2 and so sorts
  // last, though it was saved first.
  const draft = { from: [row(PLAN), row(GOALS)], rows: [row(GOALS), row(PLAN)] };
  expect(applyDraft([row(ADVICE), row(PLAN), row(GOALS)], draft)).toEqual([row(GOALS), row(PLAN), row(ADVICE)]);
});
