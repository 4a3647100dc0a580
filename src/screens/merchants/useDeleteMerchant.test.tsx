/*
 * Runs the deletion hook in a test app with a merchant called Kiosk and looks at what was sent,
 * opened, closed and alerted. One test goes through the successor screen, first refused and then
 * accepted; the other deletes directly.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { answerDocument } from '@common/mocks/answerDocument';
import { answer, createTestApp } from '@test/renderWithApp';
import { DELETE_MERCHANT_MUTATION, GET_MERCHANT_QUERY } from './documents';
import { useDeleteMerchant } from './useDeleteMerchant';

const deletion = (success: boolean) => answer(DELETE_MERCHANT_MUTATION, { deleteMerchant: { success } });

/**
 * Calls the hook once, with the server set to refuse. Tests change that answer through setAnswer.
 */
async function startDeletion(fields: { canBeDeleted: boolean }) {
  // The spy outlasts a test, so calls counted earlier are cleared.
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const afterDelete = jest.fn();
  const app = await createTestApp({ answers: [deletion(false)] });
  const { merchant } = answerDocument(GET_MERCHANT_QUERY, {
    merchant: { id: 'kiosk', name: 'Kiosk', transactionCount: 42, ruleCount: 2, ...fields },
  });
  const { result } = await renderHook(() => useDeleteMerchant(merchant, afterDelete), { wrapper: app.wrapper });
  await act(() => result.current());
  return { ...app, afterDelete, getAlerts: () => alert.mock.calls.map(([title]) => title) };
}

test('what is tied to a merchant needs a successor; a refusal leaves everything open, and a success comes once', async () => {
  const { opened, requestsOf, setAnswer, close, afterDelete, getAlerts } = await startDeletion({ canBeDeleted: false });
  expect(requestsOf(DELETE_MERCHANT_MUTATION)).toEqual([]);
  expect(opened).toMatchObject([
    { routeName: 'DeleteMerchant', props: { merchantId: 'kiosk', transactionCount: 42, ruleCount: 2 } },
  ]);

  // Stands in for the successor screen, which would call this with the chosen merchant.
  const { onConfirm } = opened[0]!.props as { onConfirm: (successorId: string) => Promise<void> };
  await act(() => onConfirm('bakery'));
  expect(getAlerts()).toEqual(['Sorry, something went wrong. Please try again.']);
  expect(close).not.toHaveBeenCalled();
  expect(afterDelete).not.toHaveBeenCalled();

  setAnswer(deletion(true));
  // Both confirmations start before the first is answered, so the second must be dropped.
  await act(() => Promise.all([onConfirm('bakery'), onConfirm('bakery')]));
  expect(getAlerts()[1]).toBe('Merchant successfully deleted');
  // Two in all: the refused request and one for the double confirmation. Without the guard there
  // would be three.
  expect(requestsOf(DELETE_MERCHANT_MUTATION)).toEqual(Array(2).fill({ merchantId: 'kiosk', moveToId: 'bakery' }));
  expect(close.mock.calls).toEqual([['dismissModal']]);
  expect(afterDelete).toHaveBeenCalledTimes(1);
});

test('one that nothing is tied to goes at once', async () => {
  const { opened, requestsOf } = await startDeletion({ canBeDeleted: true });
  expect(opened).toEqual([]);
  expect(requestsOf(DELETE_MERCHANT_MUTATION)).toMatchObject([{ merchantId: 'kiosk' }]);
});
