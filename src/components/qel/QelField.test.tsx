/*
 * Checks the field from the outside, through what it adds to the input inside it: accessible
 * names, descriptions, flags, focus and handlers. The last test follows the info button to the
 * modal it opens.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { createRef, useImperativeHandle, type Ref } from 'react';
import { TextInput } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { QelField } from './QelField';

test.each([false, true])('the input is tied to its label, description and error (inline: %s)', async (inline) => {
  await renderWithApp(
    <QelField label="Email" description="For receipts" error="Required" inline={inline}>
      <TextInput />
    </QelField>,
  );

  const input = screen.getByLabelText('Email');
  // The id sits on the parent of each text. The order matters, as `aria-describedby` is expected
  // to list the description before the error.
  const lineIds = ['For receipts', 'Required'].map((text) => screen.getByText(text).parent?.props.id);
  expect(input).toHaveProp('aria-describedby', lineIds.join(' '));
  expect(input).toHaveProp('aria-invalid', true);
  expect(input).toHaveProp('aria-required', true);
});

// The field needs a ref and handlers on its input for itself, so this guards against it replacing
// those of the caller.
test('the input keeps its own reference and handlers, and a press on the label focuses it', async () => {
  const focus = jest.fn();
  const onBlur = jest.fn();
  const ownRef = createRef<{ focus: () => void }>();
  function Input({ ref, ...props }: { ref: Ref<{ focus: () => void }>; onBlur: () => void }) {
    // The handle is just the mock, so a press on the label can be counted without real focus.
    useImperativeHandle(ref, () => ({ focus }));
    return <TextInput {...props} />;
  }
  await renderWithApp(
    <QelField label="Email">
      <Input ref={ownRef} onBlur={onBlur} />
    </QelField>,
  );

  await fireEvent.press(screen.getByText('Email'));
  await fireEvent(screen.getByLabelText('Email'), 'blur');

  expect(focus).toHaveBeenCalledTimes(1);
  expect(onBlur).toHaveBeenCalledTimes(1);
  expect(ownRef.current?.focus).toBe(focus);
});

// A plain string is expected to arrive as `{ text }`, and an object as it is.
test.each([
  ['Only for resets', { text: 'Only for resets' }],
  [
    { title: 'Why?', text: 'Resets' },
    { title: 'Why?', text: 'Resets' },
  ],
])('the info button shows %j as a tooltip', async (info, props) => {
  const { opened } = await renderWithApp(<QelField label="Email" info={info} />);
  await fireEvent.press(screen.getByRole('button', { name: 'More information' }));
  expect(opened).toMatchObject([{ as: 'modal', routeName: 'TooltipModal', props }]);
});
