/*
 * Checks that the widget grows by what its header gains over the height of a one-line title, and
 * that it keeps this room afterwards. The layout events are fired by hand with chosen heights, and
 * the carousel's height is read after each.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { getDateRanges } from '@common/lib/accounts/dateRanges';
import { NET_WORTH_WIDGET_HEIGHT, NetWorthWidget } from './NetWorthWidget';

test('a title on two lines leaves the chart its whole height, also while a single one stands there', async () => {
  await renderWithApp(
    <NetWorthWidget
      snapshots={[{ date: '2026-03-01', balance: 1_234_567 }]}
      accountGroups={[{ type: 'asset', sections: [] }]}
      selectedDateRange={getDateRanges()[0]}
      onChangedDateRange={jest.fn()}
      onPressAccount={jest.fn()}
    />,
  );
  let header = screen.getByRole('heading', { name: /net worth/ });
  // The heading itself may have no layout handler, so this climbs to the nearest ancestor with
  // one.
  while (!header.props.onLayout && header.parent) header = header.parent;
  const layOut = (height: number) => fireEvent(header, 'layout', { nativeEvent: { layout: { height } } });
  const pages = screen.getByRole('tab', { name: 'Page 1 of 2' }).parent?.parent;

  await layOut(50);
  expect(pages).toHaveStyle({ height: NET_WORTH_WIDGET_HEIGHT });
  for (const height of [70, 50]) {
    await layOut(height);
    expect(pages).toHaveStyle({ height: NET_WORTH_WIDGET_HEIGHT + 20 });
  }
});
