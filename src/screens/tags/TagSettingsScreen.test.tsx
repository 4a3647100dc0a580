/*
 * Runs the tag screens against prepared GraphQL answers and checks what is shown, which requests
 * go out and which modals open. Most tests start from `renderScreen`, which waits until the list
 * has arrived; the last two draw the delete question and the editor by themselves.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { DeleteTagConfirmationModal } from './DeleteTagConfirmationModal';
import {
  CREATE_TRANSACTION_TAG,
  DELETE_TRANSACTION_TAG,
  GET_HOUSEHOLD_TAGS,
  UPDATE_TRANSACTION_TAG_ORDER,
} from './documents';
import { SAMPLE_TAGS } from './tags.fixtures';
import { TagSettingsScreen } from './TagSettingsScreen';
import { UpsertTagScreen } from './UpsertTagScreen';

/**
 * The sample tags are answered in reverse, yet the move test expects `tag-1` in the top row.
 */
async function renderScreen() {
  const app = await renderWithApp(<TagSettingsScreen />, {
    answers: [answer(GET_HOUSEHOLD_TAGS, { householdTransactionTags: [...SAMPLE_TAGS].reverse() })],
  });
  await screen.findByText('Vacation');
  return app;
}

/**
 * `position` counts from 0 among the elements whose label starts with "Delete ".
 */
const swipeDelete = (position: number) =>
  fireEvent(screen.getAllByLabelText(/^Delete /)[position]!, 'click', { nativeEvent: {} });

test('a search narrows the list and takes the drag handles away', async () => {
  await renderScreen();
  await fireEvent.changeText(screen.getByPlaceholderText('Search'), 'VACA');
  expect(screen.getByText('12 transactions')).toBeOnTheScreen();
  expect(screen.queryByText('Business')).toBeNull();
  expect(screen.queryByTestId('drag-dots')).toBeNull();
});

test('a moved tag takes its place at once, and goes back with a word when the move fails', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { setAnswer, requestsOf } = await renderScreen();
  // Does nothing until the mutation is requested. The answer then swaps in a function that ends
  // the waiting promise with an error, so the test decides when the move fails.
  let fail = () => {};
  setAnswer(
    answer(UPDATE_TRANSACTION_TAG_ORDER, () => new Promise((reply) => (fail = () => reply(new Error('Down'))))),
  );
  // A function, so that each wait looks at the list anew.
  const first = () => screen.getAllByText(/Vacation|Reimbursable/)[0];

  // Moves the row by its accessibility action, which needs no drag gesture. The row is found by
  // the handler, as the first element that has one.
  const [topRow] = screen.container.queryAll(({ props }) => !!props.onAccessibilityAction);
  await fireEvent(topRow!, 'accessibilityAction', { nativeEvent: { actionName: 'moveDown' } });
  // Orders count from 0, so one step down from the top is 1.
  expect(requestsOf(UPDATE_TRANSACTION_TAG_ORDER)).toEqual([{ tagId: 'tag-1', order: 1 }]);
  // The request is still open here, so the new order can't come from its answer.
  await waitFor(() => expect(first()).toHaveTextContent('Reimbursable'));

  await act(() => fail());
  await waitFor(() => expect(first()).toHaveTextContent('Vacation'));
  expect(alert).toHaveBeenCalled();
});

test('an unused tag is deleted without a question, a used one waits for the answer', async () => {
  const { opened, requestsOf } = await renderScreen();

  // The fifth row is the unused `tag-5`, the first has 12 transactions.
  await swipeDelete(4);
  await swipeDelete(0);
  expect(opened).toMatchObject([{ routeName: 'DeleteTagConfirmationModal', props: { transactionCount: 12 } }]);
  // One request only: nobody has confirmed the question for the first tag.
  await waitFor(() => expect(requestsOf(DELETE_TRANSACTION_TAG)).toEqual([{ tagId: 'tag-5' }]));
});

test('the delete question counts as cancelled when it is closed in any other way', async () => {
  const onCancel = jest.fn();
  const { unmount } = await renderWithApp(
    <DeleteTagConfirmationModal transactionCount={1} onConfirm={jest.fn()} onCancel={onCancel} />,
  );
  expect(screen.getByText('Deleting a tag will remove it from 1 historical transaction.')).toBeOnTheScreen();
  // No button was pressed, so the unmount alone has to report the cancel, and just once.
  await unmount();
  expect(onCancel).toHaveBeenCalledTimes(1);
});

test('a new tag whose request is lost is told, and the editor stays open', async () => {
  // The move test has spied on the same method, so calls from there are cleared before counting.
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const { close } = await renderWithApp(<UpsertTagScreen item={{ name: 'Garden', color: SAMPLE_TAGS[0]!.color }} />, {
    answers: [
      answer(GET_HOUSEHOLD_TAGS, { householdTransactionTags: SAMPLE_TAGS }),
      answer(CREATE_TRANSACTION_TAG, new Error('The connection was cut')),
    ],
  });
  await userEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
  // Checked after the alert, when the failure has already been handled.
  expect(close).not.toHaveBeenCalled();
});
