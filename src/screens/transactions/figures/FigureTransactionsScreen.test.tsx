/*
 * Checks what the "See by month" button passes on when pressed. The navigation bar is mocked, so
 * the test takes the button's handler from the props of its latest render and calls it directly.
 */
import { screen } from '@testing-library/react-native';
import { NavBar, type NavBarProps } from '@/navigation/bars/NavBar';
import { createNavigationRoute, registerRoute } from '@/navigation/createNavigationRoute';
import { renderWithApp } from '@test/renderWithApp';
import { FigureTransactionsScreen } from './FigureTransactionsScreen';

jest.mock('@/navigation/bars/NavBar');
// The details open by route name, so a route that renders nothing is registered under that name.
registerRoute(createNavigationRoute(() => null, { routeName: 'MerchantDetailContainer' }));

// The range covers the last five days of December; the details must receive its end, 2025-12-31,
// as their startDate.
test('"See by month" begins with the month that the figure is of, and keeps its filters', async () => {
  const filters = { startDate: '2025-12-27', endDate: '2025-12-31', merchants: ['deli'], accounts: ['checking'] };
  const { opened } = await renderWithApp(<FigureTransactionsScreen title="Deli" filters={filters} />);
  expect(await screen.findByText('Dec 27 - Dec 31, 2025')).toBeOnTheScreen();
  const { right } = jest.mocked(NavBar).mock.lastCall![0] as {
    right: Extract<NavBarProps['right'], { icon?: unknown }>;
  };
  right.onPress?.();
  expect(opened).toMatchObject([
    {
      routeName: 'MerchantDetailContainer',
      props: { merchantId: 'deli', startDate: '2025-12-31', transactionFilters: filters },
    },
  ]);
});
