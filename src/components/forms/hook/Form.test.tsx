/*
 * Tests whole forms through what a user sees and presses, with the app's wrapper around them. The
 * first group covers when rules are judged and messages shown, the second what is sent and how
 * failures are told, the third how pickers and selects treat their options. Alerts are caught by a
 * spy that is renewed before each test, so a test can compare the full list of alerts. Steps that
 * end in asynchronous work are followed by `waitFor` or `findByText`, as validation and submission
 * do not finish within the press itself.
 */
import { passTime } from '@test/passTime';
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { object, string } from 'yup';
import { APIError, GraphQlMutationError, NetworkError } from '@/lib/errors/errors';
import { Common_UpdateMeDocument } from '@common/generated/graphql';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';
import { answer, renderWithApp } from '@test/renderWithApp';
import type { ListSelectScreenProps } from '../listSelect/ListSelectScreen';
import { Form } from './Form';
import { FormField } from './FormField';
import { FormSubmitButton } from './FormSubmitButton';
import { SelectField } from './SelectField';
import { SwitchField } from './SwitchField';
import { TextField } from './TextField';

const SAVE = <FormSubmitButton>Save</FormSubmitButton>;
/**
 * A function, because the button has to be looked up afresh on the screen of the running test.
 */
const saveButton = () => screen.getByRole('button', { name: 'Save' });
const save = () => userEvent.press(saveButton());
/**
 * Takes the first match, so a label that is found on several elements does not make the lookup
 * throw.
 */
const input = (label: string) => screen.getAllByLabelText(label)[0]!;
/**
 * The props of the screen opened last. A test has to press the field first, or there is nothing to
 * read.
 */
const listOf = (opened: { props?: object }[]) => opened.at(-1)?.props as ListSelectScreenProps;

let alert: jest.SpyInstance;
beforeEach(() => {
  // `spyOn` gives back the existing spy when the method is already spied on, so calls of an
  // earlier test must be cleared. The empty implementation keeps a real alert from opening.
  alert = jest.spyOn(Alert, 'alert').mockClear().mockImplementation();
});

describe('validation', () => {
  test('a message waits until the field is left, and goes with the next valid value', async () => {
    const onChange = jest.fn();
    await renderWithApp(
      <Form initialValues={{ displayName: '' }}>
        <TextField name="displayName" required onChange={onChange} />
        {SAVE}
      </Form>,
    );
    // The form already knows that it is invalid, which disables the button, but shows no message
    // for a field nobody has left yet.
    await waitFor(() => expect(saveButton()).toBeDisabled());
    expect(screen.queryByText(DEFAULT_REQUIRED_MESSAGE)).toBeNull();

    await fireEvent(input('Display Name'), 'blur');
    expect(screen.getByText(DEFAULT_REQUIRED_MESSAGE)).toBeOnTheScreen();

    await fireEvent.changeText(input('Display Name'), 'Ada');
    await waitFor(() => expect(saveButton()).toBeEnabled());
    expect(screen.queryByText(DEFAULT_REQUIRED_MESSAGE)).toBeNull();
    // The caller's `onChange` gets the text itself, once for the one change and not for the blur.
    expect(onChange.mock.calls).toEqual([['Ada']]);
  });

  test('the rules of a field go with it', async () => {
    // The form keeps its place in the tree in both versions, so the rerender unmounts the field
    // alone and the form's state lives on.
    const form = (hasField: boolean) => (
      <Form initialValues={{ name: '' }}>
        {hasField && <TextField name="name" required />}
        {SAVE}
      </Form>
    );
    const { rerender } = await renderWithApp(form(true));
    await waitFor(() => expect(saveButton()).toBeDisabled());
    // The value is still the empty text. The button can only become enabled because the `required`
    // rule left with its field.
    await rerender(form(false));
    await waitFor(() => expect(saveButton()).toBeEnabled());
  });

  test('a select, which changes and leaves its field at once, is judged by its new value', async () => {
    const { opened } = await renderWithApp(
      <Form initialValues={{ fruit: '' }} overrideValidationSchema={object({ fruit: string().required('Pick one') })}>
        <FormField.Select name="fruit" options={[{ value: 'fig', label: 'Fig' }]} />
        {SAVE}
      </Form>,
    );
    await userEvent.press(screen.getByRole('button', { name: 'Fruit' }));
    // This one call sets the value and then marks the field as left. Were the blur judged by the
    // old empty value, the form would stay invalid although "fig" was chosen.
    await act(() => listOf(opened).onChangeSelected?.([{ value: 'fig', title: 'Fig' }]));
    await waitFor(() => expect(saveButton()).toBeEnabled());

    // Clearing the choice must bring the message at once, as the field has been left before.
    await act(() => listOf(opened).onChangeSelected?.([]));
    expect(await screen.findByText('Pick one')).toBeOnTheScreen();
  });
});

describe('submission', () => {
  test.each([
    // failure, under the field, in an alert
    [{ data: { name: ['Taken'] } }, 'Taken', undefined],
    [new APIError({ status: 400, data: { detail: 'Not today' } }), undefined, 'Not today'],
    [{ data: { name: 'Taken', zip: ['Unknown zip'] } }, 'Taken', 'Unknown zip'],
    [new NetworkError(), undefined, OUTCOME_UNKNOWN_MESSAGE],
    [new Error('The screen has said why'), undefined, undefined],
  ])('failure %#: shows %s and alerts %s', async (failure, fieldMessage, alertTitle) => {
    // In the third row `name` has a field and `zip` has none, so "Taken" appears under the field
    // and "Unknown zip" in an alert. A plain error, as in the last row, shows nothing at all.
    const onSubmitSuccess = jest.fn();
    const onSubmit = jest.fn().mockRejectedValue(failure);
    await renderWithApp(
      <Form initialValues={{ name: 'Ada' }} onSubmit={onSubmit} onSubmitSuccess={onSubmitSuccess}>
        <TextField name="name" />
        {SAVE}
      </Form>,
    );
    await save();
    await waitFor(() => expect(saveButton()).toBeEnabled());

    expect(onSubmit).toHaveBeenCalledTimes(1);
    expect(onSubmitSuccess).not.toHaveBeenCalled();
    // Without a message the query gives null and the chain gives undefined, which equals the
    // `fieldMessage` of rows that expect none.
    expect(screen.queryByRole('alert')?.props.children).toBe(fieldMessage);
    expect(alert.mock.calls.map(([title]) => title)).toEqual(alertTitle ? [alertTitle] : []);
  });

  test.each([
    [{ data: { name: ['Taken'] } }, ['Taken']],
    [new GraphQlMutationError({ message: 'No.' }), ['No.']],
    [new Error('The screen has said why'), []],
  ])('failure %# after the form has closed is told once: %j', async (failure, alerts) => {
    // Keeps the submission open, so that the form can be unmounted before the failure arrives.
    // Once it is gone there is no field to show "Taken" under, and the message has to become an
    // alert.
    const submission = Promise.withResolvers<void>();
    const { unmount } = await renderWithApp(
      <Form initialValues={{ name: 'Ada' }} onSubmit={() => submission.promise}>
        <TextField name="name" />
        {SAVE}
      </Form>,
    );
    await save();
    await unmount();
    await act(() => submission.reject(failure));
    expect(alert.mock.calls.map(([title]) => title)).toEqual(alerts);
  });

  test('a mutation gets the transformed values, and only an answer without errors is a success', async () => {
    const onSubmitSuccess = jest.fn();
    // The request itself succeeds here; the errors are part of the answer. The form must treat
    // that as a failure.
    const errors = { message: null, fieldErrors: [{ field: 'name', messages: ['Too plain'] }] };
    const { requestsOf, setAnswer } = await renderWithApp(
      <Form
        initialValues={{ name: ' Ada ' }}
        mutation={Common_UpdateMeDocument}
        transformValuesBeforeSubmit={({ name }) => ({ name: name.trim() })}
        onSubmitSuccess={(data) => onSubmitSuccess(data.updateMe?.user?.name)}
      >
        <FormField.Text name="name" />
        {SAVE}
      </Form>,
      { answers: [answer(Common_UpdateMeDocument, { updateMe: { errors } })] },
    );
    await save();
    expect(await screen.findByText('Too plain')).toBeOnTheScreen();
    // Shows both steps before sending: " Ada " was trimmed to "Ada", and the values were wrapped
    // in `input`.
    expect(requestsOf(Common_UpdateMeDocument)).toEqual([{ input: { name: 'Ada' } }]);
    expect(onSubmitSuccess).not.toHaveBeenCalled();

    // The same values are sent again with the error still on screen, so a server's message must
    // not block the next attempt. The success then removes it.
    setAnswer(answer(Common_UpdateMeDocument, { updateMe: { user: { name: 'Ada' } } }));
    await save();
    await waitFor(() => expect(onSubmitSuccess).toHaveBeenCalledWith('Ada'));
    expect(screen.queryByText('Too plain')).toBeNull();
  });

  test('saving on blur sends the newest value, one submission at a time', async () => {
    let finish = () => {};
    // Each call stores its own `resolve` in `finish`, so `finish` ends the latest submission.
    const onSubmit = jest.fn((_values: object) => new Promise<void>((resolve) => (finish = resolve)));
    await renderWithApp(
      <Form submitOnBlur initialValues={{ alerts: false }} onSubmit={onSubmit}>
        <SwitchField name="alerts" />
      </Form>,
    );
    await userEvent.press(screen.getByRole('switch'));
    await userEvent.press(screen.getByRole('switch'));
    // The first press submits true. The second sets false while that submission is still open, so
    // no second call may start yet.
    expect(onSubmit.mock.calls.map(([values]) => values)).toEqual([{ alerts: true }]);

    // Ending the first submission releases the waiting one, which carries the newest value, false.
    await act(() => finish());
    await waitFor(() => expect(onSubmit).toHaveBeenCalledTimes(2));
    expect(onSubmit.mock.calls[1]?.[0]).toEqual({ alerts: false });
  });

  test('a field that saves by itself waits for the typing to end, or the screen to close', async () => {
    const onSubmit = jest.fn();
    await renderWithApp(
      <Form initialValues={{ note: '' }} onSubmit={onSubmit}>
        <TextField name="note" submitOnChangeDebounceMs={500} />
      </Form>,
    );
    // The changes come at 0 and 400 ms and the check at 800 ms. A wait that did not restart with
    // each change would have fired at 500 ms; the restarted one is due at 900 ms, which the next
    // 100 ms reach.
    jest.useFakeTimers();
    for (const text of ['a', 'ab']) {
      await fireEvent.changeText(input('Note'), text);
      await passTime(400);
    }
    expect(onSubmit).not.toHaveBeenCalled();
    await passTime(100);
    jest.useRealTimers();
    await waitFor(() => expect(onSubmit.mock.calls).toEqual([[{ note: 'ab' }]]));

    await fireEvent.changeText(input('Note'), 'abc');
    // Closing the screen during the wait must send the pending "abc" rather than drop it.
    await screen.unmount();
    await waitFor(() => expect(onSubmit).toHaveBeenLastCalledWith({ note: 'abc' }));
  });
});

describe('choices', () => {
  test('a picker can choose an option whose value is the empty text', async () => {
    const onSubmit = jest.fn();
    // The empty text is a real option here and must not be taken for "nothing chosen".
    const options = [
      { value: 'US', label: 'United States' },
      { value: '', label: 'Other' },
    ];
    await renderWithApp(
      <Form initialValues={{ country: 'US' }} onSubmit={onSubmit}>
        <FormField.Picker name="country" options={options} />
        {SAVE}
      </Form>,
    );
    await userEvent.press(screen.getByRole('button', { name: 'Country' }));
    await userEvent.press(screen.getByRole('radio', { name: 'Other' }));
    await save();
    await waitFor(() => expect(onSubmit).toHaveBeenCalledWith({ country: '' }));
  });

  test('a select finds its choices in every section, and lists them in the order of the options', async () => {
    const [a, b, c] = [
      { value: 'a', title: 'Apple' },
      { value: 'b', title: 'Bean' },
      { value: 'c', title: 'Corn' },
    ];
    const sections = [
      { title: 'Fruit', options: [a] },
      { title: 'Vegetables', options: [b, c] },
    ];
    const { opened } = await renderWithApp(
      <Form initialValues={{ food: ['c', 'a'] }}>
        <SelectField name="food" allowMultiple options={sections} />
      </Form>,
    );
    // The value is c, a, but the titles follow the options: Apple, then Corn. The pattern allows
    // for any space between them, as each title is a text of its own.
    expect(screen.getByRole('button')).toHaveTextContent(/Apple,\s*Corn/);
    await userEvent.press(screen.getByRole('button'));
    // The list screen gets whole option objects, not bare values, and a title made from the
    // field's name.
    expect(listOf(opened)).toMatchObject({ title: 'Food', selected: [a, c] });
  });
});
