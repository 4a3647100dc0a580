/*
 * Checks layout components as they render inside the app's providers: how `FlexContainer` turns
 * props into styles, how `Screen` picks its background and swaps in an error, when `SectionList`
 * asks for another page, and what a closed `ExpandableView` leaves mounted. Colours are compared
 * with the light theme's values, so the cases hold only while the test app renders in that theme.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderWithApp } from '@test/renderWithApp';
import { CommandName } from '@/navigation/layer/types';
import { NavigationContext } from '@/navigation/NavigationContext';
import { lightTheme } from '@/theme/Theme';
import { ExpandableView } from './ExpandableView';
import { FlexContainer, type FlexContainerProps } from './FlexContainer';
import { Screen } from './Screen';
import { SectionList } from '../lists/SectionList';
import { Text } from '../text/Text';

const { background, border } = lightTheme.variables.color;

// Each pair is the props and the styles they must give. `toHaveStyle` looks only at the listed
// properties, so others may be present. A leading minus negates a token, as '-xsmall' gives -8,
// and in the last pair `style` beats the prop, so flex is 3 and not 2.
test.each<[FlexContainerProps, object]>([
  [{}, { flexDirection: 'row' }],
  [
    { justifyBetween: true, center: true, column: true },
    { flexDirection: 'column', alignItems: 'center', justifyContent: 'space-between' },
  ],
  [
    { gap: 'small', marginLeft: '-xsmall', borderRadius: 'large' },
    { gap: 12, marginLeft: -8, borderRadius: 16 },
  ],
  [
    { width: 'full', height: '2.5px', minWidth: '0' },
    { width: '100%', height: 2.5, minWidth: 0 },
  ],
  [{ borderBottom: '1px solid border.danger' }, { borderBottomWidth: 1, borderBottomColor: border.danger }],
  [
    { backgroundColor: 'background.page', flex: 2, style: { flex: 3 } },
    { backgroundColor: background.page, flex: 3 },
  ],
])('FlexContainer turns %j into %j', async (props, style) => {
  await renderWithApp(<FlexContainer testID="box" {...props} />);
  expect(screen.getByTestId('box')).toHaveStyle(style);
});

describe('Screen', () => {
  const asModal = { commandUsedToShowScreen: CommandName.ShowModal };

  // The rows climb in precedence: the plain default, the modal default, the route's colour over
  // the modal default, and the screen's own colour over the route's.
  test.each([
    [{}, undefined, background.primary],
    [asModal, undefined, background.page],
    [{ ...asModal, backgroundColor: 'background.info' }, undefined, background.info],
    [{ backgroundColor: 'background.info' }, 'background.danger', background.danger],
  ] as const)('on the route %j with its own colour %s is %s', async (route, own, backgroundColor) => {
    // The route is spread last, over a minimal context. The empty `componentId` is falsy, so the
    // status bar sends no options to the navigation layer.
    await renderWithApp(
      <NavigationContext value={{ componentId: '', routeName: 'Test', ...route }}>
        <Screen testID="screen" backgroundColor={own} />
      </NavigationContext>,
    );
    expect(screen.getByTestId('screen')).toHaveStyle({ backgroundColor });
  });

  test('shows an error in place of its content', async () => {
    await renderWithApp(
      <Screen screenError={{ message: 'No connection' }}>
        <Text>Content</Text>
      </Screen>,
    );
    expect(screen.getByText('No connection')).toBeVisible();
    // `queryByText` gives null where `getByText` would throw, which is what a check for absence
    // needs.
    expect(screen.queryByText('Content')).toBeNull();
  });
});

test.each([true, false])('SectionList asks for more only when there is more (%s)', async (hasNextPage) => {
  const onRequestNextPage = jest.fn();
  await renderWithApp(
    <SectionList
      testID="list"
      sections={[{ data: ['Rent'] }]}
      renderItem={({ item }) => <Text>{item}</Text>}
      {...{ hasNextPage, onRequestNextPage }}
    />,
  );
  // The event is fired by hand, since no real scrolling takes place here; the handler must then
  // decide from `hasNextPage`.
  await fireEvent(screen.getByTestId('list'), 'endReached');
  expect(onRequestNextPage).toHaveBeenCalledTimes(hasNextPage ? 1 : 0);
});

test('a closed ExpandableView hides its children, and keeps them mounted only when persistent', async () => {
  await renderWithApp(
    <>
      <ExpandableView expanded={false}>
        <Text>Dropped</Text>
      </ExpandableView>
      <ExpandableView expanded={false} mode="persistent">
        <Text>Kept</Text>
      </ExpandableView>
    </>,
  );
  // Hidden elements are included, so null proves that the text is not mounted at all, not merely
  // out of sight.
  expect(screen.queryByText('Dropped', { includeHiddenElements: true })).toBeNull();
  expect(screen.getByText('Kept', { includeHiddenElements: true })).not.toBeVisible();
});
