import type { ApolloClient } from '@apollo/client';
import type { DateTime } from 'luxon';
import { toISODate } from '@common/lib/dates';

/**
 * What rolls over from a month changes those after it. So once anything has changed, the other months are fetched
 * before they are shown again.
 */
export const forgetOtherMonths = ({ cache }: ApolloClient, month: DateTime) =>
  cache.modify<{ budgetData: object }>({
    fields: {
      budgetData: (stored, { storeFieldName, DELETE }) => (storeFieldName.includes(toISODate(month)) ? stored : DELETE),
    },
  });
