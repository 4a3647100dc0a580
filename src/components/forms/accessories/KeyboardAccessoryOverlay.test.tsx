/*
 * Runs the keyboard overlay, the merchant suggestions and a text row together in a rendered
 * navigation tree. Typed text goes from the row's state to the search, and a pressed chip sets
 * that same state, which the field then displays.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { renderNavigation, settle } from '@test/renderNavigation';
import { answer } from '@test/renderWithApp';
import { layer } from '@/navigation/layer/commands';
import { makeLayoutComponent } from '@/navigation/layouts';
import { registerComponent } from '@/navigation/registerComponent';
import { Mobile_GetMerchantsSearchDocument } from '@common/generated/graphql';
import { InputRow } from '../InputRow';
import { KeyboardAccessoryOverlay } from './KeyboardAccessoryOverlay';
import { MerchantSuggestionsAccessoryView } from './MerchantSuggestionsAccessoryView';

/**
 * Mounts the overlay only while the field has the focus, since being mounted is what keeps the
 * overlay open.
 */
function MerchantRow() {
  const [name, setName] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  return (
    <>
      <InputRow.Text
        title="Merchant"
        value={name}
        onChange={setName}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
      />
      {isFocused && (
        <KeyboardAccessoryOverlay parentId="Test">
          <MerchantSuggestionsAccessoryView search={name} onPressSuggestion={setName} />
        </KeyboardAccessoryOverlay>
      )}
    </>
  );
}
MerchantRow.componentName = 'MerchantRow';

test('suggestions follow the typed text, fill the field and leave with the focus', async () => {
  // Comes before the rendering, so that timers started by it are already the fake ones.
  jest.useFakeTimers();
  await renderNavigation({ answers: [answer(Mobile_GetMerchantsSearchDocument, { merchants: [{ name: 'Bakery' }] })] });
  await settle(() => layer.setRoot({ component: makeLayoutComponent(registerComponent(MerchantRow)) }));
  const field = screen.getByLabelText('Merchant');

  // The focus has to come first: until then no overlay is mounted, and typed text would bring up
  // no chips.
  await fireEvent(field, 'focus');
  await fireEvent.changeText(field, 'ba');
  // The chip can be found only once the query has been answered and the overlay has got its new
  // children.
  await settle();
  await fireEvent.press(screen.getByRole('button', { name: 'Bakery' }));
  expect(field).toHaveDisplayValue('Bakery');

  // The blur unmounts the overlay component, whose clean-up dismisses the overlay. `queryByRole`
  // returns null for a missing button, where `getByRole` would throw.
  await fireEvent(field, 'blur');
  await settle();
  expect(screen.queryByRole('button', { name: 'Bakery' })).toBeNull();
});
