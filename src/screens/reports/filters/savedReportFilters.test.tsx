/*
 * Renders the filter screen with two filters set beyond the defaults, removes one category group
 * by its button, and checks that Apply reports the other group and the untagged flag unchanged.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { CATEGORIES_QUERY } from '@/screens/categories/shared/documents';
import { answer, renderWithApp } from '@test/renderWithApp';
import { ReportsFiltersScreen } from './ReportsFiltersScreen';
import { INITIAL_REPORTS_FILTER_VALUES } from './reportsFilterValues';

test('what only a saved report asks for stands among its filters, and can be taken off one by one', async () => {
  const onChange = jest.fn();
  // The ids have to match those in the answer below, which are the names in lower case, because
  // the button is found by the name Food and not by the id.
  const filters = { ...INITIAL_REPORTS_FILTER_VALUES, categoryGroups: ['food', 'home'], isUntagged: true };
  await renderWithApp(
    <ReportsFiltersScreen filters={filters} defaultFilters={INITIAL_REPORTS_FILTER_VALUES} onChange={onChange} />,
    {
      answers: [
        answer(CATEGORIES_QUERY, {
          categories: [],
          categoryGroups: ['Food', 'Home'].map((name) => ({ id: name.toLowerCase(), name })),
        }),
      ],
    },
  );
  await fireEvent.press(await screen.findByRole('button', { name: 'Remove Food' }));
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Remove Food' })).toBeNull());
  expect(screen.getByRole('button', { name: 'Remove Untagged' })).toBeOnTheScreen();

  // The removal is read from what Apply hands to onChange: food is gone, home is still there.
  await fireEvent.press(screen.getByRole('button', { name: 'Apply' }));
  await waitFor(() =>
    expect(onChange).toHaveBeenCalledWith(expect.objectContaining({ categoryGroups: ['home'], isUntagged: true })),
  );
});
