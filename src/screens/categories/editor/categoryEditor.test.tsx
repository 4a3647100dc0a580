/*
 * Runs the category, group and delete screens against canned server answers and checks what a
 * person sees and what is sent. renderWithApp hands back the recorded requests, the opened modals
 * and a close spy, so a test can tell a finished save from one that left the editor open. Alert is
 * replaced by a spy for all tests, and a test that has to answer a dialog gives the spy an
 * implementation that presses one of its buttons.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { CATEGORIES_QUERY } from '../shared/documents';
import {
  CategoryGroupType,
  Mobile_DeleteCategoryMutationDocument as DELETE_CATEGORY,
  Mobile_GetBudgetTakeoverDocument as GET_BUDGET_TAKEOVER,
  Mobile_GetCategoryDeletionInfoDocument as GET_DELETION_INFO,
  Mobile_UpdateCategoryMutationDocument as UPDATE_CATEGORY,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { SAMPLE_CATEGORIES } from '../list/categories.fixtures';
import { AddEditCategoryGroupScreen } from './AddEditCategoryGroupScreen';
import { AddEditCategoryScreen } from './AddEditCategoryScreen';
import { CategoryDeleteModalScreen } from './CategoryDeleteModalScreen';

const alert = jest.spyOn(Alert, 'alert');
// Drops recorded calls and the button presses that an earlier test set up, so that a count such as
// toHaveBeenCalledTimes(1) starts from zero.
beforeEach(() => alert.mockReset());

/**
 * Gives "rent" an existing rollover, as only then does switching it off have something to delete.
 */
const rolloverPeriod = { id: 'period', startMonth: '2026-01-01', startingBalance: 20, frequency: 'monthly' };
const categories = answer(CATEGORIES_QUERY, {
  ...SAMPLE_CATEGORIES,
  categories: SAMPLE_CATEGORIES.categories.map((each) => (each.id === 'rent' ? { ...each, rolloverPeriod } : each)),
});

const pressSave = () => userEvent.press(screen.getByRole('button', { name: 'Save' }));

test('turning a rollover off asks first', async () => {
  const { requestsOf, close } = await renderWithApp(<AddEditCategoryScreen categoryId="rent" />, {
    answers: [categories],
  });
  await fireEvent(await screen.findByRole('switch', { name: /rollover fund/ }), 'press');

  // Answers the dialog at once by pressing the button with this label. With Cancel, the save must
  // stop before a request goes out.
  alert.mockImplementation((_title, _message, buttons) => buttons?.find(({ text }) => text === 'Cancel')?.onPress?.());
  await pressSave();
  expect(alert).toHaveBeenCalledWith('Delete Rollover', expect.anything(), expect.anything(), expect.anything());
  expect(requestsOf(UPDATE_CATEGORY)).toEqual([]);

  // The same edit is still in the form, so a second press of Save asks again, and this time it is
  // confirmed.
  alert.mockImplementation((_title, _message, buttons) => buttons?.find(({ text }) => text === 'Delete')?.onPress?.());
  await pressSave();
  await waitFor(() => expect(close).toHaveBeenCalled());
  // The list has a single entry, which shows that the cancelled attempt sent nothing, even
  // belatedly.
  expect(requestsOf(UPDATE_CATEGORY)).toMatchObject([{ input: { id: 'rent', rolloverEnabled: false } }]);
});

// The count serves the heading and the note alike: one of each for "rent", none for "garden".
test.each([
  ['rent', 1],
  ['garden', 0],
])('only a system category tells of its automatic rules, under a heading: "%s"', async (categoryId, count) => {
  await renderWithApp(<AddEditCategoryScreen categoryId={categoryId} />, { answers: [categories] });
  await screen.findByRole('button', { name: 'Save' });
  expect(screen.queryAllByRole('heading', { name: 'System category' })).toHaveLength(count);
  expect(screen.queryAllByText(/has automatic rules/)).toHaveLength(count);
});

test('a budget type that was chosen by a slip leaves no rollover behind', async () => {
  await renderWithApp(<AddEditCategoryScreen categoryId="garden" />, { answers: [categories] });
  const rollsOver = () => screen.getByRole('switch', { name: /rollover fund/ });
  const choose = (name: RegExp) => userEvent.press(screen.getByRole('radio', { name }));
  await screen.findByDisplayValue('Garden');
  await choose(/^Non-Monthly/);
  // Shows that Non-Monthly does switch the rollover on. Without this check, the last one would
  // also pass if the switch had never moved.
  expect(rollsOver()).toBeChecked();
  await choose(/^Flex/);
  expect(rollsOver()).not.toBeChecked();
});

// The exclusion comes from the type that the form opens with. Choosing Expenses afterwards must
// not quietly clear it.
test('a new category that begins among the transfers stays out of the budget, also as another type', async () => {
  await renderWithApp(<AddEditCategoryScreen initialValues={{ type: CategoryGroupType.TRANSFER }} />, {
    answers: [categories],
  });
  const isExcluded = () => screen.getByRole('switch', { name: /^Exclude this category/ });
  const type = await screen.findByRole('button', { name: /^Type of category/ });
  expect(isExcluded()).toBeChecked();
  await userEvent.press(type);
  await userEvent.press(screen.getByRole('radio', { name: 'Expenses' }));
  expect(isExcluded()).toBeChecked();
});

// The answer carries no errors either, so the missing category is the sole sign of failure. It
// must lead to one alert and leave the editor open.
test('a save that answers no category is a failure', async () => {
  const { close } = await renderWithApp(<AddEditCategoryScreen categoryId="garden" />, {
    answers: [categories, answer(UPDATE_CATEGORY, { updateCategory: { category: null, errors: null } })],
  });
  await screen.findByDisplayValue('Garden');
  await pressSave();
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
  expect(close).not.toHaveBeenCalled();
});

// An id that matches nothing must not be treated like no id at all, which would offer the form for
// a new entry.
test.each([
  ['category', <AddEditCategoryScreen key="category" categoryId="gone" />],
  ['group', <AddEditCategoryGroupScreen key="group" categoryGroupId="gone" />],
])('whoever edits a %s that a partner has deleted adds no new one', async (name, editor) => {
  await renderWithApp(editor, { answers: [categories] });
  expect(await screen.findByText(`This ${name} no longer exists`)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
});

// Covers two failures in turn. First the usage info fails to load, so there is a retry but no
// Delete button. Then the info loads, but the server answers "deleted: false" without errors,
// which must alert and keep the modal open.
test('nothing is deleted before its use is known', async () => {
  const { requestsOf, setAnswer, close } = await renderWithApp(<CategoryDeleteModalScreen categoryId="garden" />, {
    answers: [answer(GET_DELETION_INFO, new Error('Down'))],
  });
  const retry = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();

  const category = { id: 'garden', name: 'Garden', icon: '🌻', isSystemCategory: false };
  // The new answers have to be in place before the retry is pressed, because the press sends the
  // query again.
  setAnswer(answer(GET_DELETION_INFO, { categoryDeletionInfo: { category, transactionsCount: 0, rulesCount: 0 } }));
  setAnswer(answer(DELETE_CATEGORY, { deleteCategory: { deleted: false, errors: null } }));
  await userEvent.press(retry);
  await userEvent.press(await screen.findByRole('button', { name: 'Delete' }));
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
  expect(requestsOf(DELETE_CATEGORY)).toEqual([{ id: 'garden' }]);
  expect(close).not.toHaveBeenCalled();
});

// The takeover is asked for twice: first without a receiving category, where its name is null,
// then with "rent" chosen. Amounts are shown without cents, so 674.2 reads as $674.
test('a category that nothing uses says what its budget has left, and can hand that on', async () => {
  const info = {
    category: { id: 'garden', name: 'Garden', icon: '🌻', isSystemCategory: false },
    transactionsCount: 0,
    rulesCount: 0,
  };
  const { requestsOf, setAnswer, opened, close } = await renderWithApp(
    <CategoryDeleteModalScreen categoryId="garden" />,
    {
      answers: [
        categories,
        answer(GET_DELETION_INFO, { categoryDeletionInfo: info }),
        answer(GET_BUDGET_TAKEOVER, {
          categoryDeletionInfo: { budgetTakeover: { name: null, amount: 674.2, endingAmount: 0 } },
        }),
        answer(DELETE_CATEGORY, { deleteCategory: { deleted: true, errors: null } }),
      ],
    },
  );
  expect(
    await screen.findByText('Otherwise its budget is removed, with $674 left. It leaves past months, too.'),
  ).toBeVisible();

  await userEvent.press(screen.getByRole('button', { name: /Move its budget to/ }));
  // Set before the choice below, which makes the modal ask for the takeover anew.
  setAnswer(
    answer(GET_BUDGET_TAKEOVER, {
      categoryDeletionInfo: { budgetTakeover: { name: 'Rent', amount: 674.2, endingAmount: 574 } },
    }),
  );
  // The category picker is not rendered here. Its callback is taken from the props it was opened
  // with and called by hand, inside act because it changes the modal's state.
  const { onSelectCategory } = opened[0]?.props as { onSelectCategory: (id: string) => void };
  await act(() => onSelectCategory('rent'));
  expect(
    await screen.findByText(
      "Rent takes over the plan and balance, so it has $674 more. The $574 from earlier months end with this month, as Rent doesn't roll over.",
    ),
  ).toBeVisible();
  await userEvent.press(screen.getByRole('button', { name: 'Delete' }));
  await waitFor(() => expect(close).toHaveBeenCalled());
  // The chosen category must travel with the deletion, or the budget would be removed rather than
  // moved.
  expect(requestsOf(DELETE_CATEGORY)).toEqual([{ id: 'garden', moveToCategoryId: 'rent' }]);
});
