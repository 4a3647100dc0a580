/*
 * Checks the holdings card of an account that isn't manual, rendered with a prepared answer to the
 * list query. The cases differ in whether the answer names a security or only the rest of the
 * balance.
 */
import { screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_HOLDINGS_LIST } from '../documents';
import { AccountHoldings } from './AccountHoldings';

const hold = (id: string, name: string, ticker: string) => ({
  node: {
    id,
    totalValue: 900,
    security: { id, name, ticker },
    holdings: [{ typeDisplay: 'Other', account: { id: 'ira' } }],
  },
});
/**
 * The part of the balance that no security explains. Its id is that of the account, and its ticker
 * is empty.
 */
const REST = hold('ira', 'Rest of IRA', '');

const show = (edges: object[]) =>
  renderWithApp(<AccountHoldings account={{ id: 'ira', isManual: false }} />, {
    answers: [answer(GET_HOLDINGS_LIST, { portfolio: { aggregateHoldings: { edges } } })],
  });

test('what a bank tells of an account adds up to its balance, of which members can say more', async () => {
  await show([hold('vti', 'Total Market', 'VTI'), REST]);
  expect(await screen.findByRole('button', { name: /^VTI/ })).toBeOnTheScreen();
  expect(screen.getByText('Rest of IRA')).toBeOnTheScreen();
  // The row is there to be read but isn't a button, unlike the row of a security.
  expect(screen.queryByRole('button', { name: /Rest of IRA/ })).toBeNull();
  expect(screen.getByRole('button', { name: 'Add holding' })).toBeOnTheScreen();
});

test('an account of which only the balance is told says so', async () => {
  await show([REST]);
  expect(await screen.findByText(/doesn’t say what this account holds/)).toBeOnTheScreen();
  // With no security beside it, the rest would be the whole balance, so the message takes its
  // place.
  expect(screen.queryByText('Rest of IRA')).toBeNull();
});
