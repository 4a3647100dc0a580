import { act, screen } from '@testing-library/react-native';
import { renderWithApp, answer } from '@test/renderWithApp';
import { Common_GetHouseholdTransactionTagsDocument as GET_TAGS } from '@common/generated/graphql';
import { recognize } from '@common/rules/statements/reading';
import { FileReview } from './FileReview';
import { NOTHING_CHOSEN } from './useMappings';

const file = { ...recognize('Date,Description,Amount\n2026-03-14,Shop,-4.50', 2026), uri: 'blob:1', name: 'march.csv' };
const content = {
  count: 1,
  names: { accounts: { cash: { name: 'Cash', type: '' } }, categories: [], tags: ['Trip', 'Tax'] },
  lastBalances: {},
};
const CHOICES = { ...NOTHING_CHOSEN, accounts: { cash: 'new depository checking' } };

test('takes no tag for a new one before it knows those of the household', async () => {
  let tell = () => {};
  const known = new Promise<void>((resolve) => (tell = resolve));
  await renderWithApp(
    <FileReview
      file={{ ...file, choices: CHOICES }}
      content={content}
      changeColumns={jest.fn()}
      answer={jest.fn()}
      setChoices={jest.fn()}
      noteCheck={jest.fn()}
      onChooseOther={jest.fn()}
    />,
    {
      answers: [
        answer(GET_TAGS, async () => {
          await known;
          return { householdTransactionTags: [{ id: '1', name: 'Trip' }] };
        }),
      ],
    },
  );
  await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
  expect(screen.getByRole('button', { name: 'Check 1 row' })).toBeDisabled();
  expect(screen.queryByText('Tags that you don’t have')).toBeNull();

  await act(tell);
  expect(await screen.findByText('Tax')).toBeOnTheScreen();
  expect(screen.queryByText('Trip')).toBeNull();
  expect(screen.getByRole('button', { name: 'Check 1 row' })).toBeEnabled();
});
