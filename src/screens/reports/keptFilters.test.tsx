import { renderHook, waitFor } from '@testing-library/react-native';
import { Common_GetBusinessEntitiesSummaryDocument } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { useCashFlowFilters } from './cashFlow/useCashFlowFilters';
import { useCashFlowDetailFilters } from './useCashFlowDetailFilters';

test('the cash-flow screens drop a deleted business from their filters', async () => {
  const { wrapper } = await createTestApp({
    answers: [answer(Common_GetBusinessEntitiesSummaryDocument, { businessEntities: [{ id: 'studio' }] })],
  });
  const kept = ['studio', 'deleted'];
  const { result } = await renderHook(
    () => [
      useCashFlowFilters({ businessEntities: kept.map((value) => ({ value })) }).filters,
      useCashFlowDetailFilters({
        initialTimeframe: 'month',
        incomingTransactionFilters: { businessEntitySet: { businessEntityIds: kept } },
      }).cashFlowQueryFilters,
    ],
    { wrapper },
  );
  const filters = { businessEntitySet: { businessEntityIds: ['studio'], includeUnassigned: false } };
  await waitFor(() => expect(result.current).toEqual([filters, filters]));
});
