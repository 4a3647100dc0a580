import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { createTestApp } from '@test/renderWithApp';
import { FlashSectionList } from './FlashSectionList';

// Jest lays nothing out, and the list draws only what it finds room for.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual<object>('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  measureParentSize: () => ({ width: 390, height: 800 }),
  measureFirstChildLayout: () => ({ x: 0, y: 0, width: 390, height: 800 }),
  measureItemLayout: () => ({ x: 0, y: 0, width: 390, height: 56 }),
}));

const listOf = (...ids: string[]) => (
  <FlashSectionList
    sections={[{ key: 'today', data: ids.map((id) => ({ id })) }]}
    renderItem={({ id }) => <Text>{id}</Text>}
    renderSectionHeader={({ key }) => <Text>{key}</Text>}
  />
);

test('the size of a row may be reported after the list has become too short for it', async () => {
  const { wrapper } = await createTestApp();
  await render(listOf('first', 'last'), { wrapper });
  const reportLayout = screen.getByText('last').parent?.props.onLayout as (event: object) => void;

  await screen.rerender(listOf('first'));
  await act(() => reportLayout({ nativeEvent: { layout: { x: 0, y: 112, width: 390, height: 56 } } }));

  expect(screen.getByText('first')).toBeOnTheScreen();
});
