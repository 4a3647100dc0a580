/*
 * Checks how `FlashSectionList` copes with sizes that arrive late or change. Measuring is replaced
 * by fixed sizes, and the tests then send layout and scroll events by hand, in the order that
 * matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { createTestApp } from '@test/renderWithApp';
import { FlashSectionList } from './FlashSectionList';

// Jest lays nothing out, and the list draws only what it finds room for.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual<object>('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  // In a window 800 high, rows of 56 leave room for all the cells that these tests use.
  measureParentSize: () => ({ width: 390, height: 800 }),
  measureFirstChildLayout: () => ({ x: 0, y: 0, width: 390, height: 800 }),
  measureItemLayout: () => ({ x: 0, y: 0, width: 390, height: 56 }),
}));

/**
 * Two ids make three cells: the section's header and two rows.
 */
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
  // The handler is taken while the row still exists, so that it can be called after the row has
  // gone.
  const reportLayout = screen.getByText('last').parent?.props.onLayout as (event: object) => void;

  await screen.rerender(listOf('first'));
  // The header and the first row, 56 each, put the last row at 112. The test passes if this call
  // does not throw and the remaining row is still drawn.
  await act(() => reportLayout({ nativeEvent: { layout: { x: 0, y: 112, width: 390, height: 56 } } }));

  expect(screen.getByText('first')).toBeOnTheScreen();
});

test("a section's header is pinned only once the list's own is out of sight, even if that has grown", async () => {
  const { wrapper } = await createTestApp();
  const list = (
    <FlashSectionList
      testID="list"
      ListHeaderComponent={<Text>Report</Text>}
      sections={[{ key: 'today', data: [{ id: 'first' }] }]}
      renderItem={({ id }) => <Text>{id}</Text>}
      renderSectionHeader={({ key }) => <Text>{key}</Text>}
    />
  );
  await render(list, { wrapper });
  const growTo = (height: number) =>
    fireEvent(screen.getByText('Report').parent!, 'layout', { nativeEvent: { layout: { height } } });
  // The pinned header is a second copy of the one in the list, so 2 means pinned and 1 means not.
  // Hidden elements are included so that a copy kept from screen readers counts too.
  const countHeaders = () => screen.getAllByText('today', { includeHiddenElements: true }).length;

  await growTo(500);
  // A scroll of 600 is past a header of 500 but not past one of 900, so the later growth alone
  // must unpin the copy, without another scroll.
  await fireEvent.scroll(screen.getByTestId('list'), { nativeEvent: { contentOffset: { x: 0, y: 600 } } });
  expect(countHeaders()).toBe(2);
  await growTo(900);
  expect(countHeaders()).toBe(1);
});
