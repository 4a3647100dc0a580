/*
 * Checks that choosing "No change" for a goal removes the goal from the rule in the store.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { getEditingRule } from '@/state/rules/selectors';
import { setEditingRule } from '@/state/rules/slice';
import { renderWithApp } from '@test/renderWithApp';
import { RulesOptionsScreen } from './RulesOptionsScreen';

test('"No change" takes the goal out of the rule', async () => {
  const { store, opened } = await renderWithApp(<RulesOptionsScreen fieldName="linkGoalAction" />);
  await act(() => store.dispatch(setEditingRule({ linkGoalAction: 'trip' })));
  await fireEvent.press(await screen.findByRole('button', { name: /Goal/ }));
  // The test takes the picker's props from what was opened and calls its callback by hand, in
  // place of a press inside the picker.
  const { options, onChangeSelected } = opened[0]!.props as {
    options: { title: string }[];
    onChangeSelected: (chosen: { title: string }[]) => void;
  };
  expect(options[0]).toMatchObject({ title: 'No change' });
  await act(() => onChangeSelected([options[0]!]));
  // `expect.anything()` matches everything but null and undefined, so a missing key passes as
  // well.
  expect(getEditingRule(store.getState())).not.toMatchObject({ linkGoalAction: expect.anything() });
});
