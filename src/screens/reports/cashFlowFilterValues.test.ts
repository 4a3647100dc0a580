/*
 * Checks that query filters survive the way into form values and back, and that empty form values
 * give an empty query.
 */
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';

import {
  convertFilterFormValuesToQueryInput,
  convertQueryInputToFilterFormValues,
  getFiltersCount,
  INITIAL_CASH_FLOW_FILTER_FORM_VALUES,
} from './cashFlowFilterValues';

test('the filters of the screen before come back as they went, without what a detail decides itself', () => {
  const kept = {
    accounts: ['checking'],
    ownershipSet: { includeJointlyOwned: true, userIds: ['alex', 'sam'] },
    businessEntitySet: { includeUnassigned: true, businessEntityIds: [] },
  };
  // Merchants and the start date have no list in the form, so they are missing from the result
  // below.
  const values = convertQueryInputToFilterFormValues({ ...kept, merchants: ['bakery'], startDate: '2026-01-01' });

  // The flag for joint ownership becomes an option of its own, ahead of the user ids.
  expect(values.ownershipSet.map(({ value }) => value)).toEqual(['ownership_shared', 'alex', 'sam']);
  expect(values.businessEntities.map(({ value }) => value)).toEqual([BUSINESS_ENTITY_NONE_VALUE]);
  // One account, no tags, three owner options and one business option.
  expect(getFiltersCount(values)).toBe(5);
  expect(convertFilterFormValuesToQueryInput(values)).toEqual(kept);
  expect(convertFilterFormValuesToQueryInput(INITIAL_CASH_FLOW_FILTER_FORM_VALUES)).toEqual({});
});
