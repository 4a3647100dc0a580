/*
 * Renders FileReview with a fixed file and checks how it treats the file's tags against those of
 * the household. One test holds the answer back to see the state in between, the other changes the
 * answer between two visits.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { answer, createTestApp } from '@test/renderWithApp';
import { Common_GetHouseholdTransactionTagsDocument as GET_TAGS } from '@common/generated/graphql';
import { recognize } from '@common/rules/statements/reading';
import { FileReview } from './FileReview';
import { NOTHING_CHOSEN } from './useMappings';

/**
 * The file goes through the real recognition, so its columns and doubts are those that the app
 * would find in such a line.
 */
const file = { ...recognize('Date,Description,Amount\n2026-03-14,Shop,-4.50', 2026), uri: 'blob:1', name: 'march.csv' };
const content = {
  count: 1,
  examples: [],
  incomes: new Set<string>(),
  names: { accounts: { cash: { name: 'Cash', type: '' } }, categories: [], tags: ['Trip', 'Tax'] },
  saidBalances: {},
};
/**
 * The one account is already chosen, so that a missing account can't be what keeps the button
 * disabled.
 */
const CHOICES = { ...NOTHING_CHOSEN, accounts: { cash: 'new depository checking' } };

const review = (
  <FileReview
    file={{ ...file, choices: CHOICES }}
    content={content}
    changeColumns={jest.fn()}
    answer={jest.fn()}
    setChoices={jest.fn()}
    noteCheck={jest.fn()}
    onChooseOther={jest.fn()}
  />
);
const tags = (...names: string[]) => ({ householdTransactionTags: names.map((name) => ({ id: name, name })) });

test('takes no tag for a new one before it knows those of the household', async () => {
  // The promise runs its callback at once, so tell is already the resolver when the answer is set
  // up.
  let tell = () => {};
  const known = new Promise<void>((resolve) => (tell = resolve));
  const { wrapper } = await createTestApp({ answers: [answer(GET_TAGS, () => known.then(() => tags('Trip')))] });
  await render(review, { wrapper });
  // Real time passes, so that the other answers can arrive and the tags are what is still awaited.
  await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
  expect(screen.getByRole('button', { name: 'Check 1 row' })).toBeDisabled();
  expect(screen.queryByText('Tags that you don’t have')).toBeNull();

  await act(tell);
  // The file holds Trip and Tax, and the household has Trip, so Tax alone is left to be asked
  // about.
  expect(await screen.findByText('Tax')).toBeOnTheScreen();
  expect(screen.queryByText('Trip')).toBeNull();
  expect(screen.getByRole('button', { name: 'Check 1 row' })).toBeEnabled();
});

test('knows the tags that the last file has brought', async () => {
  const { wrapper, setAnswer } = await createTestApp({ answers: [answer(GET_TAGS, tags())] });
  const { unmount } = await render(review, { wrapper });
  expect(await screen.findByText('Trip')).toBeOnTheScreen();
  await unmount();

  // The household gains Trip between the two visits, as if an import had brought it. The same app,
  // and so the same cache, is used for both.
  setAnswer(answer(GET_TAGS, tags('Trip')));
  await render(review, { wrapper });
  expect(await screen.findByText('Tax')).toBeOnTheScreen();
  // The list of the first visit may still be shown for a moment, so the test waits for Trip to go.
  await waitFor(() => expect(screen.queryByText('Trip')).toBeNull());
});
