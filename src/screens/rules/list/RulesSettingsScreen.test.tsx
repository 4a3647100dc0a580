/*
 * Renders the rules screen on a mocked answer of two rules, then types a search that matches
 * neither. The heading has to go from 2 to 0 instead of vanishing with the rows.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { RULES_QUERY } from '../documents';
import { RulesSettingsScreen } from './RulesSettingsScreen';

test('a search counts what it found, nothing too', async () => {
  await renderWithApp(<RulesSettingsScreen />, {
    answers: [answer(RULES_QUERY, { transactionRules: [{ id: 'a' }, { id: 'b' }] })],
  });
  await screen.findByText('2 transaction rules');
  await fireEvent.changeText(screen.getByPlaceholderText('Search'), 'no such rule');
  await screen.findByText('0 transaction rules');
  screen.getByRole('button', { name: 'Create a new rule' });
});
