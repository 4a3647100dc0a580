/*
 * Tests a `Form` through what a person does and sees: typing, leaving a field, pressing Save or
 * the return key, and closing the screen. They then check what `onSubmit` got and which messages
 * or alerts came up. Many share the form of `renderForm` and change only its props. Renders and
 * events are awaited, so that the updates they cause are done before the next line looks.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Alert } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { APIError, GraphQlMutationError } from '@/lib/errors/errors';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';
import { Field } from './Field';
import { Form, type FormProps } from './Form';
import { useFormContext, type FormValues } from './FormContext';

/**
 * Valid as it stands, so Save submits without an edit. It is also what `onSubmit` is expected to
 * get as its second argument, the values that the form opened with.
 */
const ADA = { name: 'Ada', email: 'ada@example.com' };

/**
 * `props` comes after `initialValues`, so a test can replace those too. The dotted name is
 * submitted as a nested object, { terms: { accepted: true } }, and the disabled `plan` has no
 * value.
 */
const renderForm = (props: FormProps<FormValues>) =>
  renderWithApp(
    <Form initialValues={ADA} {...props}>
      <Field.Text name="name" required />
      <Field.Text name="email" email />
      <Field.Switch name="terms.accepted" label="Accept" />
      <Field.Text name="plan" disabled />
      <Form.Button title="Save" />
    </Form>,
  );

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * `fireEvent` moves no focus, so a field is left by sending its blur event.
 */
const leave = (label: string) => fireEvent(screen.getByLabelText(label), 'blur');
const save = () => fireEvent.press(screen.getByRole('button', { name: 'Save' }));

/**
 * Makes a submission that runs until the test ends it. The inner `finish` is set anew at each call
 * of `onSubmit`, and the returned one looks it up when it is called, so it ends the latest
 * submission; before the first it does nothing.
 */
function slowSubmit() {
  let finish = () => {};
  const onSubmit = jest.fn((_values: FormValues) => new Promise<void>((resolve) => (finish = resolve)));
  return { onSubmit, finish: () => act(() => Promise.resolve(finish())) };
}

test('submits what was typed, with ordinary spaces and nested names, and what it opened with', async () => {
  const onSubmit = jest.fn();
  await renderForm({ onSubmit });
  // The no-break space has to come out as an ordinary one, and the spaces around the address have
  // to be gone.
  await type('Name', 'Ada\u00a0Marsh Jr');
  await type('Email', ' am@example.com ');
  await fireEvent.press(screen.getByRole('switch', { name: 'Accept' }));
  await save();
  expect(onSubmit).toHaveBeenCalledWith(
    { name: 'Ada Marsh Jr', email: 'am@example.com', terms: { accepted: true } },
    ADA,
  );
});

test('a valid form submits before it is drawn again, so that a screen that closes on it does so at once', async () => {
  const draw = jest.fn();
  const countDraws = () => draw.mock.calls.length;
  // Returns how often `Drawing` had been drawn at the moment of submitting; if that equals
  // `before`, no draw came between the press and the call.
  const onSubmit = jest.fn(countDraws);
  // Reads the form's context, so it is drawn again when that changes, and its count tells of the
  // form's updates.
  function Drawing() {
    useFormContext();
    draw();
    return null;
  }
  await renderWithApp(
    <Form initialValues={ADA} onSubmit={onSubmit}>
      <Field.Text name="name" required />
      <Drawing />
      <Form.Button title="Save" />
    </Form>,
  );
  const before = countDraws();
  await save();
  expect(onSubmit).toHaveReturnedWith(before);
  expect(onSubmit).toHaveBeenCalledTimes(1);
});

test('newer values show in the fields that the person has not changed', async () => {
  const onSubmit = jest.fn();
  const form = (initialValues: typeof ADA) => (
    <Form initialValues={initialValues} enableReinitialize onSubmit={onSubmit}>
      <Field.Text name="name" />
      <Field.Text name="email" />
      <Form.Button title="Save" />
    </Form>
  );
  await renderWithApp(form(ADA));
  await type('Name', 'Grace');
  // Both initial values change, but only the email was untouched. The edited name keeps 'Grace',
  // and its starting value stays 'Ada' rather than 'Joan', as the second argument below shows.
  await screen.rerender(form({ name: 'Joan', email: 'joan@example.com' }));
  await screen.findByDisplayValue('joan@example.com');
  await save();
  expect(onSubmit).toHaveBeenCalledWith(
    { name: 'Grace', email: 'joan@example.com' },
    { name: 'Ada', email: 'joan@example.com' },
  );

  // Once that is saved, going back to the first name is a change too.
  await screen.rerender(form({ name: 'Grace', email: 'joan@example.com' }));
  await type('Name', 'Ada');
  await save();
  // The new initial name equals what was typed, so the field counts as unchanged again and its
  // starting value moves from 'Ada' to 'Grace'.
  expect(onSubmit).toHaveBeenLastCalledWith(
    { name: 'Ada', email: 'joan@example.com' },
    { name: 'Grace', email: 'joan@example.com' },
  );
});

test('a validation message waits until its field is left, and nothing is submitted meanwhile', async () => {
  const onSubmit = jest.fn();
  await renderForm({ onSubmit, submitOnBlur: true });
  // The address is invalid at once, which the disabled button shows, while the message is still
  // held back.
  await type('Email', 'ada@');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();

  // With `submitOnBlur` this blur would send a valid form, so it also proves that an invalid one
  // stays put.
  await leave('Email');
  expect(await screen.findByRole('alert')).toHaveTextContent(/valid email/);
  expect(onSubmit).not.toHaveBeenCalled();
});

test('a field that comes after a submission is only missed once it was left or the next one has begun', async () => {
  // A successful first submission brings up a second required field, which is empty. The form has
  // been submitted by then, yet the new field must not open with an error.
  function SignIn() {
    const [isCodeWanted, setIsCodeWanted] = useState(false);
    return (
      <Form initialValues={{ password: 'tide', code: '' }} onSubmit={() => setIsCodeWanted(true)}>
        <Field.Text name="password" required />
        {isCodeWanted && <Field.Text name="code" required />}
        <Form.Button title="Save" />
      </Form>
    );
  }
  const pressReturn = () => fireEvent(screen.getByLabelText('Code'), 'submitEditing');
  // Two ways to miss the code: the return key, which tries to submit, and leaving the field. Each
  // gets a fresh `SignIn`, as the first run leaves the code field in place.
  for (const miss of [pressReturn, () => leave('Code')]) {
    const { unmount } = await renderWithApp(<SignIn />);
    await save();
    await screen.findByLabelText('Code');
    // Gives a late validation time to show its message; without the wait the check for none could
    // pass too early.
    await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
    expect(screen.queryByText(DEFAULT_REQUIRED_MESSAGE)).toBeNull();
    await miss();
    expect(await screen.findByText(DEFAULT_REQUIRED_MESSAGE)).toBeOnTheScreen();
    await unmount();
  }
});

test('the last return key submits, and is deaf while that runs', async () => {
  const { onSubmit, finish } = slowSubmit();
  await renderWithApp(
    <Form onSubmit={onSubmit}>
      <Field.Text name="name" />
      <Field.Text name="city" />
      <Field.Text name="plan" disabled />
    </Form>,
  );
  // `plan` is drawn last but is disabled, so City counts as the last field and gets 'done'.
  expect(['Name', 'City'].map((label) => screen.getByLabelText(label).props.returnKeyType as string)).toEqual([
    'next',
    'done',
  ]);

  await fireEvent(screen.getByLabelText('Name'), 'submitEditing');
  expect(onSubmit).not.toHaveBeenCalled();
  // This starts a submission that hangs. The edit and the second return key fall within it, and
  // must neither start another nor leave one waiting for when it ends.
  await fireEvent(screen.getByLabelText('City'), 'submitEditing');
  await type('City', 'Bath');
  await fireEvent(screen.getByLabelText('City'), 'submitEditing');
  await finish();
  expect(onSubmit).toHaveBeenCalledTimes(1);
});

test('an edit left during a submission is sent after it, even if the screen has closed', async () => {
  const { onSubmit, finish } = slowSubmit();
  await renderForm({ onSubmit, submitOnBlur: true });
  // Leaving a field submits even without an edit, so the first call carries 'Ada'.
  await leave('Name');
  await type('Name', 'Grace');
  await leave('Name');
  expect(onSubmit).toHaveBeenCalledTimes(1);

  // The form is gone before the first submission ends, so the one with 'Grace' has to go out with
  // nothing left on screen.
  await screen.unmount();
  await finish();
  await waitFor(() => expect(onSubmit.mock.calls.map(([values]) => values.name)).toEqual(['Ada', 'Grace']));
});

test('a form that saves its fields as they are left also saves the one that its screen closes on', async () => {
  const onSubmit = jest.fn();
  await renderForm({ onSubmit, submitOnBlur: true });
  await type('Name', 'Grace');
  // No blur was sent, so closing alone has to save the edit.
  await screen.unmount();
  await waitFor(() => expect(onSubmit.mock.calls).toEqual([[{ ...ADA, name: 'Grace' }, ADA]]));

  // Without `submitOnBlur` the edit is dropped. The mock is the same one, so a count of 1 means
  // that nothing was added to the call above.
  await renderForm({ onSubmit });
  await type('Name', 'Joan');
  await screen.unmount();
  await act(() => Promise.resolve());
  expect(onSubmit).toHaveBeenCalledTimes(1);
});

describe('a refusal', () => {
  // A response with status 400, whose body is keyed by field name or holds a `detail`.
  const refusal = (data: unknown) => new APIError({ status: 400, data });

  // Each case gives its title, the failure, the texts expected under fields and the titles
  // expected in alerts. A `detail` wins over field messages, a message for a name without a field
  // is alerted beside those that have one, and a body that is plain text shows neither.
  test.each([
    ['lists of messages', refusal({ email: ['Taken', 'Too long'] }), ['Taken\nToo long'], []],
    ['a single text', refusal({ email: 'Taken' }), ['Taken'], []],
    ['a detail', refusal({ detail: 'Not now', email: ['Taken'] }), [], ['Not now']],
    ['a name that is no field', refusal({ plan_id: ['Expired'], name: ['Short'] }), ['Short'], ['Expired']],
    ['a text for a body', Object.assign(new Error(), { data: '<html>' }), [], []],
    [
      'payload field errors',
      new GraphQlMutationError({ fieldErrors: [{ field: 'name', messages: ['Short'] }] }),
      ['Short'],
      [],
    ],
    ['a payload message', new GraphQlMutationError({ message: 'Not now' }), [], ['Not now']],
  ])('with %s', async (_, failure, underFields, alerts) => {
    // A spy left from an earlier case is reused by `spyOn`, so its calls are cleared before they
    // are counted.
    const alert = jest.spyOn(Alert, 'alert').mockClear();
    await renderForm({ onSubmit: () => Promise.reject(failure) });
    await save();

    // Two messages for one field make a single alert joined by a line break, hence 'Taken\nToo
    // long' as one entry.
    expect(screen.queryAllByRole('alert').flatMap(({ children }) => children)).toEqual(underFields);
    expect(alert.mock.calls.map(([title]) => title)).toEqual(alerts);
    expect(screen.getByRole('button', { name: 'Save' })).toBeEnabled();
  });

  test('of a field is alerted when the form has closed meanwhile', async () => {
    const alert = jest.spyOn(Alert, 'alert').mockClear();
    // Set once the form has called `onSubmit`, so that the test can reject after the form is
    // unmounted.
    let fail = () => {};
    await renderForm({
      onSubmit: () => new Promise((_, reject) => (fail = () => reject(refusal({ email: ['Taken'] })))),
    });
    await save();
    await screen.unmount();
    await act(() => fail());
    // With no field left to stand under, the message goes to an alert instead of being lost.
    expect(alert.mock.calls.map(([title]) => title)).toEqual(['Taken']);
  });

  test('replaces the one before it, and leaves a field when that is edited', async () => {
    // The first attempt is refused for the email and the second for the name. `getByRole` throws
    // when it finds two alerts, so finding one also proves that 'Taken' is gone.
    const onSubmit = jest
      .fn()
      .mockRejectedValueOnce(refusal({ email: ['Taken'] }))
      .mockRejectedValueOnce(refusal({ name: ['Short'] }));
    await renderForm({ onSubmit });
    await save();
    await save();
    expect(screen.getByRole('alert')).toHaveTextContent('Short');

    await type('Name', 'Adaline');
    expect(screen.queryByRole('alert')).toBeNull();
  });

  test('goes with the next attempt, even if that fails for another reason', async () => {
    jest.spyOn(Alert, 'alert').mockClear();
    // The second refusal brings no field errors that could replace 'Taken', so the new attempt
    // itself has to clear it.
    const onSubmit = jest
      .fn()
      .mockRejectedValueOnce(refusal({ email: ['Taken'] }))
      .mockRejectedValueOnce(refusal({ detail: 'Not now' }));
    await renderForm({ onSubmit });
    await save();
    expect(screen.getByRole('alert')).toHaveTextContent('Taken');
    await save();
    expect(screen.queryByRole('alert')).toBeNull();
  });
});
