/*
 * Pins down how milestone records are read and worded. The first table covers parsing, from text
 * as well as objects; the second overrides single figures of the sample and checks the headline,
 * the subheader and whether there are amounts to hide.
 */
import { sampleEventData } from './milestone.fixtures';
import {
  getNetWorthMilestoneCardContent,
  parseMilestoneEventData,
  supportsDollarAmountToggle,
  type MilestoneType,
} from './milestoneContent';

test.each([
  ['{"type":"dollar","threshold":"100000"}', { type: 'dollar', threshold: '100000' }],
  [{ type: 'zero_crossing' }, { type: 'zero_crossing' }],
  [{ type: 'DOLLAR' }, null],
  ['not JSON', null],
  ['null', null],
  [undefined, null],
])('%j is read as %j', (value, eventData) => {
  expect(parseMilestoneEventData(value)).toEqual(eventData);
});

/**
 * One figure as text and one as a number, neither above zero, so both growth lines drop out.
 */
const NO_GROWTH = { avg_monthly_growth: '0', growth_since_last_year: -5 };

test.each<[MilestoneType, object, RegExp, RegExp, boolean]>([
  // type, changes, headline, subheader, has amounts
  ['dollar', {}, /crossed \$100,000$/, /averaged \$1,850 /, true],
  ['dollar', { avg_monthly_growth: 'n/a' }, /crossed/, /added \$21,500 /, true],
  ['dollar', { threshold: null, ...NO_GROWTH }, /just hit an \n$/, /getting started/, false],
  ['percentage', { growth_pct: '32.5' }, /up 33% since/, /added \$21,500 /, true],
  ['percentage', { growth_pct: null, ...NO_GROWTH }, /is up since/, /getting started/, false],
  ['zero_crossing', {}, /positive net worth/, /in the green/, false],
])('a %s milestone with %j', (type, changes, headline, subheader, hasAmounts) => {
  // The changes are spread last, so a null replaces the sample's figure.
  const eventData = { ...sampleEventData(type), ...changes };
  const content = getNetWorthMilestoneCardContent(eventData);
  expect(content.headline).toMatch(headline);
  expect(content.subheader).toMatch(subheader);
  expect(supportsDollarAmountToggle(eventData)).toBe(hasAmounts);
  // Serialising the whole content checks all of its texts at once: with amounts hidden, no dollar
  // sign may remain in any of them.
  expect(JSON.stringify(getNetWorthMilestoneCardContent(eventData, { dollarAmountsHidden: true }))).not.toContain('$');
});
