/*
 * Checks that the Sankey modal opens from a button on a screen and is gone after Close. Both
 * routes are registered as the module loads, before the test sets a root that refers to `Report`
 * by name. The page dots stand for the diagram: they have the role of tabs, so finding one shows
 * that the modal is open.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { createNavigationRoute, registerRoute } from '@/navigation/createNavigationRoute';
import { layer } from '@/navigation/layer/commands';
import { useNavigation } from '@/navigation/useNavigation';
import { renderNavigation, settle } from '@test/renderNavigation';
import { QelButton } from '../../qel/QelButton';
import { SankeyChartModal } from '../../routes';
import { cashFlowSankey } from './sankey.fixtures';

function Report() {
  const { showModal } = useNavigation();
  return <QelButton onPress={() => void showModal(SankeyChartModal, cashFlowSankey)}>Expand</QelButton>;
}
registerRoute(SankeyChartModal);
registerRoute(createNavigationRoute(Report, { routeName: 'Report' }));

/**
 * Throws unless exactly one button has this name, so a press also checks that the button is there.
 */
const press = (name: string) => settle(() => fireEvent.press(screen.getByRole('button', { name })));

test('the diagram opens over a screen and closes again', async () => {
  jest.useFakeTimers();
  await renderNavigation();
  await settle(() => layer.setRoot({ stack: { children: [{ component: { name: 'Report' } }] } }));

  await press('Expand');
  expect(screen.getByRole('tab', { name: /^Page 1 of/, selected: true })).toBeOnTheScreen();

  await press('Close');
  expect(screen.queryByRole('tab')).toBeNull();
});
