/*
 * Takes the property search through one long session: introduction, no match, failure, retry and
 * choice. The answer to the query is swapped between the steps, so their order matters.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_ZESTIMATE, ZillowPropertySearchScreen } from './ZillowPropertySearchScreen';

const HOME = { zpid: '7', addressStreet: '12 Oak Street', zestimate: 462_000 };

test('a home is handed to the caller, and only a search that worked says that there is none', async () => {
  const onItemSelect = jest.fn();
  const { setAnswer } = await renderWithApp(<ZillowPropertySearchScreen onItemSelect={onItemSelect} />, {
    answers: [answer(GET_ZESTIMATE, { zestimates: [] })],
  });
  await screen.findByText('Search for your property');

  const search = screen.getByRole('searchbox');
  await fireEvent.changeText(search, 'Nowhere');
  await screen.findByText('No results found for "Nowhere"');

  // Set before the text changes, so that the new address meets the failure.
  setAnswer(answer(GET_ZESTIMATE, new Error('Down')));
  await fireEvent.changeText(search, '12 Oak');
  const retry = await screen.findByText('Try again');
  // Must be in place before the press, since the retry sends the query again.
  setAnswer(answer(GET_ZESTIMATE, { zestimates: [HOME] }));
  await fireEvent.press(retry);
  await fireEvent.press(await screen.findByText('12 Oak Street'));
  // The street has become the account name and the estimate its balance.
  expect(onItemSelect).toHaveBeenCalledWith({ accountName: '12 Oak Street', accountBalance: 462_000, zpid: '7' });
});
