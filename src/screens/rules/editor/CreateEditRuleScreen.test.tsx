/*
 * Drives the rule editor through the store, the Save button and the confirmation's callback, with
 * prepared answers to its requests. The first test shows that an incomplete rule goes nowhere. The
 * second follows a rule through a changed preview, a refused creation and a successful one.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { setEditingRule } from '@/state/rules/slice';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { answer, renderWithApp } from '@test/renderWithApp';
import { CREATE_EDIT_RULE_SETTINGS_QUERY, CREATE_RULE_MUTATION_V2, PREVIEW_RULE_QUERY } from '../documents';
import { CreateEditRuleScreen } from './CreateEditRuleScreen';

const RULE: RuleFormValues = {
  merchantNameCriteria: [{ operator: 'equals', value: 'Wren' }],
  setCategoryAction: 'coffee',
};

/**
 * Waits for a condition's label before it returns, because the editor's rows appear after the rule
 * has been put in the store.
 */
async function renderEditor(initialValues?: RuleFormValues) {
  const app = await renderWithApp(<CreateEditRuleScreen initialValues={initialValues} />, {
    answers: [
      answer(CREATE_EDIT_RULE_SETTINGS_QUERY, { categories: [{ id: 'coffee', name: 'Coffee', icon: '☕' }] }),
      answer(PREVIEW_RULE_QUERY, { transactionRulePreview: { totalCount: 42 } }),
    ],
  });
  await screen.findByText('Matches merchant name');
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  return { ...app, save };
}

test('an incomplete rule asks for no preview, and is not saved', async () => {
  const { opened, requestsOf, save } = await renderEditor();
  await save();
  expect(screen.getByRole('alert')).toHaveTextContent('Add at least one condition');
  expect(requestsOf(PREVIEW_RULE_QUERY)).toEqual([]);
  expect(opened).toEqual([]);
});

test('the summary counts what the latest values would change, and a refusal keeps the editor open', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  const { store, opened, close, setAnswer, requestsOf, save } = await renderEditor(RULE);
  await screen.findByText('Would change 42 transactions');
  await screen.findByText('☕ Coffee');

  // The answer is replaced before the rule changes, so that the preview for the new values finds 7
  // and not 42.
  setAnswer(answer(PREVIEW_RULE_QUERY, { transactionRulePreview: { totalCount: 7 } }));
  await act(() => store.dispatch(setEditingRule({ ...RULE, setHideFromReportsAction: true })));
  await save();
  // Right after the press nothing is open yet, since the summary waits for the running preview.
  // Opening it at once would show the old count.
  expect(opened).toEqual([]);
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'ConfirmRuleScreen', props: { count: 7 } }]));

  const { onConfirm } = opened[0]!.props as { onConfirm: (isApplied: boolean) => void };
  // The refusal arrives inside a normal answer, as errors in the payload, and must be treated as a
  // failure all the same.
  setAnswer(answer(CREATE_RULE_MUTATION_V2, { createTransactionRuleV2: { errors: { message: 'No.' } } }));
  await act(() => onConfirm(true));
  await waitFor(() => expect(alert.mock.calls[0]?.[0]).toBe('No.'));
  expect(close).not.toHaveBeenCalled();

  setAnswer(answer(CREATE_RULE_MUTATION_V2, {}));
  // The same callback is used again, which shows that a refused save can be repeated.
  await act(() => onConfirm(true));
  await waitFor(() => expect(close).toHaveBeenCalledTimes(1));
  // Index 1 is the second attempt, as the refused one was sent first. It carries the changed
  // values and the choice passed to onConfirm.
  expect(requestsOf(CREATE_RULE_MUTATION_V2)[1]).toEqual({
    input: { ...RULE, setHideFromReportsAction: true, merchantCriteria: null, applyToExistingTransactions: true },
  });
});
