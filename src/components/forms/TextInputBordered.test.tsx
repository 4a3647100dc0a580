/*
 * Renders the bordered input without focus and checks its flattened style, in which later entries
 * have already replaced earlier ones.
 */
import { screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { renderWithApp } from '@test/renderWithApp';
import { TextInputBordered } from './TextInputBordered';

test('the text keeps its distance from the border', async () => {
  await renderWithApp(<TextInputBordered aria-label="Name" />);
  const style = StyleSheet.flatten(screen.getByLabelText('Name').props.style as object);
  // At rest the border is 1 wide, which leaves 9 - 1 = 8 and 13 - 1 = 12.
  expect(style).toMatchObject({ paddingVertical: 8, paddingHorizontal: 12 });
  // One of these would win.
  for (const side of ['Top', 'Right', 'Bottom', 'Left']) expect(style).not.toHaveProperty(`padding${side}`);
});
