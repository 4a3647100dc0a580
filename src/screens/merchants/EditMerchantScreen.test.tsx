/*
 * Drives the merchant editor through its rendered controls and checks two outcomes: the input sent
 * with UPDATE_MERCHANT and the toast that follows. Each test answers the merchant query with its
 * own streams, finds the fields by what they show, presses Save and then waits, since the request
 * and the toast come asynchronously. The answers carry signed amounts while the form shows them
 * without a sign, so the expectations also cover the way from form to input.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { layer } from '@/navigation/layer/commands';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_MERCHANT_QUERY, UPDATE_MERCHANT } from './documents';
import { EditMerchantScreen } from './EditMerchantScreen';

/**
 * Stored with a minus and shown as 45. The expense type that follows from the minus gives the sign
 * back on saving, which is why this same object can be expected in the request.
 */
const CANCELED = { frequency: 'monthly', amount: -45, baseDate: '2026-01-05', isActive: false };

test('a new name leaves a canceled bill alone, and the switch brings it back and says so', async () => {
  // The spy is set before rendering, so it records the toasts of both saves below.
  const toast = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  const { requestsOf } = await renderWithApp(<EditMerchantScreen merchantId="gym" onSave={() => undefined} />, {
    answers: [
      answer(GET_MERCHANT_QUERY, {
        merchant: {
          id: 'gym',
          name: 'Gym',
          hasActiveRecurringStreams: false,
          recurringTransactionStream: CANCELED,
          formerRecurringTransactionStream: null,
        },
      }),
      answer(UPDATE_MERCHANT, {}),
    ],
  });
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await fireEvent.changeText(await screen.findByDisplayValue('Gym'), 'Ironwood');
  await save();
  // toEqual rather than toMatchObject: a recurrence key of any kind would fail here, and that
  // absence is what shows the canceled bill was left alone.
  await waitFor(() =>
    expect(requestsOf(UPDATE_MERCHANT)).toEqual([{ input: { merchantId: 'gym', name: 'Ironwood' } }]),
  );

  // Switching on also moves the status from canceled to active. As isRecurring goes from false to
  // true, the whole recurrence is sent: monthly, -45 and the date from CANCELED, with isActive now
  // true.
  await fireEvent(screen.getByRole('switch'), 'valueChange', true);
  await save();
  await waitFor(() =>
    expect(requestsOf(UPDATE_MERCHANT)[1]).toMatchObject({
      input: { recurrence: { ...CANCELED, isRecurring: true, isActive: true } },
    }),
  );
  // An array must match in length too, so exactly one toast is expected over both saves: the
  // renaming shows none.
  await waitFor(() =>
    expect(toast.mock.calls.map(([{ component }]) => component?.passProps)).toMatchObject([
      { props: { title: 'Marked merchant as recurring' } },
    ]),
  );
});

// With streamId "internet" the form must hold the 180 of that stream, although the merchant's own
// recurringTransactionStream is the phone bill of 45.
test('of several bills that a merchant has, the one that was pressed is edited, and the others are in reach', async () => {
  const [phone, internet] = [
    { id: 'phone', frequency: 'monthly', amount: -45, baseDate: '2026-01-08', isActive: true },
    { id: 'internet', frequency: 'quarterly', amount: -180, baseDate: '2026-01-05', isActive: true },
  ];
  const { requestsOf } = await renderWithApp(
    <EditMerchantScreen merchantId="telco" streamId="internet" onSave={() => undefined} />,
    {
      answers: [
        answer(GET_MERCHANT_QUERY, {
          merchant: { id: 'telco', name: 'Telco', hasActiveRecurringStreams: true, recurringTransactionStream: phone },
          recurringTransactionStreams: [{ stream: phone }, { stream: internet }],
        }),
        answer(UPDATE_MERCHANT, {}),
      ],
    },
  );
  const amount = await screen.findByDisplayValue('$180.00');
  // The stream that isn't being edited is listed as a button by its frequency and amount.
  expect(screen.getByRole('button', { name: /Every month.*\$45\.00/ })).toBeOnTheScreen();
  await fireEvent.changeText(amount, '190');
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  // isRecurring has not changed, so the amount is sent as a change: 190 as an expense becomes
  // -190. The streamId goes along because the merchant has another stream.
  await waitFor(() =>
    expect(requestsOf(UPDATE_MERCHANT)).toMatchObject([
      { input: { merchantId: 'telco', recurrence: { streamId: 'internet', amount: -190 } } },
    ]),
  );

  const toast = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  await fireEvent(screen.getByRole('switch'), 'valueChange', false);
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  // The edited stream was active when loaded, so switching it off takes the branch that tells of
  // the end.
  await waitFor(() =>
    expect(toast.mock.lastCall?.[0].component?.passProps).toMatchObject({
      props: { title: 'Marked as not recurring' },
    }),
  );
});

test('a bill that was marked as not recurring is in reach beside others, and can come back', async () => {
  const phone = { id: 'phone', frequency: 'monthly', amount: -45, baseDate: '2026-01-08', isActive: true };
  // Without isActive, since the query doesn't select that field for a former stream.
  const internet = { id: 'internet', frequency: 'quarterly', amount: -180, baseDate: '2026-01-05' };
  const merchant = {
    ...{ id: 'telco', name: 'Telco', hasActiveRecurringStreams: true },
    ...{ recurringTransactionStream: phone, formerRecurringTransactionStream: internet },
  };
  // The phone bill alone is in the list of streams; the internet bill is reachable through
  // formerRecurringTransactionStream. Both renderings share these answers.
  const answers = [
    answer(GET_MERCHANT_QUERY, { merchant, recurringTransactionStreams: [{ stream: phone }] }),
    answer(UPDATE_MERCHANT, {}),
  ];
  // No streamId here, so the phone bill is the edited one and the former stream lands among the
  // others, with "(off)" behind its amount.
  const whole = await renderWithApp(<EditMerchantScreen merchantId="telco" />, { answers });
  expect(await screen.findByRole('button', { name: /Every 3 months.*\$180\.00 \(off\)/ })).toBeOnTheScreen();
  // Unmounted first, so that the queries on screen below find just the second editor.
  await whole.unmount();

  const { requestsOf } = await renderWithApp(
    <EditMerchantScreen merchantId="telco" streamId="internet" onSave={() => undefined} />,
    { answers },
  );
  // The former stream opens with the switch off, and its stored values are already in the form.
  // Turning the switch on is therefore enough to send -180 with the streamId.
  await fireEvent(await screen.findByRole('switch'), 'valueChange', true);
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() =>
    expect(requestsOf(UPDATE_MERCHANT)).toMatchObject([
      { input: { recurrence: { streamId: 'internet', isRecurring: true, amount: -180 } } },
    ]),
  );
});
