/*
 * Checks how both kinds of form deal with a value whose saving is in doubt or still under way. The
 * first test runs one scenario on each form: a request fails, the checks turn against the name,
 * and the same name must still go out again. The second holds a request open while the user puts
 * the old value back, and expects that value to be kept and sent next.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState, type ComponentType } from 'react';
import { Alert } from 'react-native';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { Common_UpdateMeDocument as MOVE } from '@common/generated/graphql';
import { QelButton } from '@/components/qel/QelButton';
import { NetworkError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { answer, renderWithApp } from '@test/renderWithApp';
import { Field } from './Field';
import { Form } from './Form';
import { Form as HookForm } from './hook/Form';
import { FormSubmitButton } from './hook/FormSubmitButton';
import { TextField } from './hook/TextField';

interface Props {
  validate: (values: { name: string }) => { name?: string };
  onSubmit: (values: { name: string }) => Promise<unknown>;
}

/**
 * Both forms take the same props and show the same label and button, so one scenario can drive
 * either.
 */
const FIELDS_BY_FORM: [string, ComponentType<Props>][] = [
  [
    'Form',
    (props) => (
      <Form initialValues={{ name: '' }} {...props}>
        <Field.Text name="name" />
        <Form.Button title="Save" />
      </Form>
    ),
  ],
  [
    'the form of fields that bind themselves',
    (props) => (
      <HookForm initialValues={{ name: '' }} {...props}>
        <TextField name="name" />
        <FormSubmitButton>Save</FormSubmitButton>
      </HookForm>
    ),
  ],
];

/** Takes a name as long as nobody has it. */
function NameForm({ Fields }: { Fields: ComponentType<Props> }) {
  // Once set, the check refuses 'Ada', the very name that was sent before.
  const [isTaken, setIsTaken] = useState(false);
  const save = useWrite(MOVE);
  return (
    <>
      <Fields
        validate={({ name }) => (isTaken && name === 'Ada' ? { name: 'Taken' } : {})}
        onSubmit={({ name }) => save({ input: { name } })}
      />
      <QelButton onPress={() => setIsTaken(true)}>Reload</QelButton>
    </>
  );
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const type = (text: string) => fireEvent.changeText(screen.getAllByLabelText('Name')[0]!, text);

test.each(FIELDS_BY_FORM)(
  '%s sends again what may have been saved, whatever its checks say by then',
  async (_, Fields) => {
    const alert = jest.spyOn(Alert, 'alert').mockClear().mockImplementation();
    const { requestsOf, setAnswer } = await renderWithApp(<NameForm Fields={Fields} />, {
      answers: [answer(MOVE, new NetworkError())],
    });
    await type('Ada');
    await press('Save');
    // The failure leaves open whether the name was saved, and the alert has to say so.
    await waitFor(() => expect(alert.mock.calls.map(([title]) => title)).toEqual([OUTCOME_UNKNOWN_MESSAGE]));
    await press('Reload');
    await waitFor(() => expect(screen.getByRole('button', { name: 'Save' })).toBeEnabled());
    // The check would now answer 'Taken' for 'Ada', yet no message may show and Save stays
    // enabled.
    expect(screen.queryByText('Taken')).toBeNull();

    // Whoever changes it and comes back has changed nothing.
    await type('Ad');
    await type('Ada');
    setAnswer(answer(MOVE, {}));
    await press('Save');
    // Two equal inputs prove that the second press really sent, and was not stopped by the check.
    await waitFor(() => expect(requestsOf(MOVE)).toEqual([{ input: { name: 'Ada' } }, { input: { name: 'Ada' } }]));

    await waitFor(() => expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled());
  },
);

test('a value that is put back while another one is saved stays, and is saved after it', async () => {
  function Quantity() {
    const [stored, setStored] = useState('2');
    const save = useWrite(MOVE);
    async function handleSubmit({ name }: { name: string }, opened: { name: string }) {
      // `opened` must follow what was saved. After '3' is stored, '2' differs from it and is sent;
      // compared with the first '2' it would be dropped here.
      if (name === opened.name) return;
      await save({ input: { name } });
      setStored(name);
    }
    return (
      <Form initialValues={{ name: stored }} enableReinitialize submitOnBlur onSubmit={handleSubmit}>
        <Field.Text name="name" />
      </Form>
    );
  }
  let finish = () => {};
  // The promise runs its function at once, so `finish` is the real resolver before anything
  // renders. The request stays open until the test calls it.
  const saving = new Promise<object>((resolve) => (finish = () => resolve({})));
  const { requestsOf, unmount } = await renderWithApp(<Quantity />, { answers: [answer(MOVE, () => saving)] });
  await type('3');
  await fireEvent(screen.getByLabelText('Name'), 'blur');
  // The request for '3' is still open here, and this '2' equals the value the form began with.
  await type('2');
  await act(() => finish());
  // Leaves time for the stored '3' to come back as the initial value, which must not overwrite the
  // '2' just typed.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(screen.getByLabelText('Name')).toHaveProp('value', '2');

  await unmount();
  // No second blur is fired, so '2' has to be sent without one, and after '3'.
  await waitFor(() => expect(requestsOf(MOVE)).toEqual([{ input: { name: '3' } }, { input: { name: '2' } }]));
});
