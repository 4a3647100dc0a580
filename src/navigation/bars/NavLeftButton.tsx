/*
 * Builds the left button of a top bar as an id plus a layout that carries the parent screen's id
 * and the back flag. When drawn, the component picks a back arrow, or else a sidebar toggle or
 * menu button with the bell beside it. Presses go out as layer commands aimed at that parent id,
 * except the bell, which opens a modal by name.
 */
import { View } from 'react-native';
import { useDispatch, useSelector } from '@/state/hooks';
import { getIsIpadSplitViewCollapsed } from '@/state/nonPersistentUi/selectors';
import { setIsIpadSplitViewCollapsed } from '@/state/nonPersistentUi/slice';
import { layer } from '../layer/commands';
import type { TopBarButton } from '../layer/types';
import { makeLayoutComponent } from '../layouts';
import { registerComponent } from '../registerComponent';
import { useNavigation } from '../useNavigation';
import { BarIconButton } from './BarIconButton';
import { NotificationsNavButton } from './NotificationsNavButton';

interface Props {
  parentComponentId: string;
  showBackButton?: boolean;
}

function SidebarButton({ parentComponentId }: Props) {
  const dispatch = useDispatch();
  const isCollapsed = useSelector(getIsIpadSplitViewCollapsed);

  function toggle() {
    // The layer moves the column, while the store keeps the flag that the label and the next press
    // read, so both must change together. With isCollapsed true, a press sends 'visible' and
    // stores false.
    layer.mergeOptions(parentComponentId, { splitView: { displayMode: isCollapsed ? 'visible' : 'hidden' } });
    dispatch(setIsIpadSplitViewCollapsed(!isCollapsed));
  }

  return <BarIconButton icon="sidebar" aria-label={isCollapsed ? 'Show sidebar' : 'Hide sidebar'} onPress={toggle} />;
}

function LeftButtons({ parentComponentId, showBackButton }: Props) {
  const { isIpadSplitView, showModalByName } = useNavigation();
  // Stands after the hook, so that the hooks run in the same order whichever buttons are drawn.
  if (showBackButton) return <BarIconButton icon="arrow-left" onPress={() => layer.pop(parentComponentId)} />;

  // The drawer opens through a merged option; back.ts closes it by merging the same option as
  // false.
  const openDrawer = () => layer.mergeOptions(parentComponentId, { sideMenu: { left: { visible: true } } });
  return (
    <View className="flex-row items-center">
      {isIpadSplitView ? (
        <SidebarButton parentComponentId={parentComponentId} />
      ) : (
        <BarIconButton icon="menu" aria-label="Open menu" onPress={openDrawer} />
      )}
      <NotificationsNavButton onPress={() => showModalByName('Notifications')} />
    </View>
  );
}
LeftButtons.componentName = 'NavLeftButton';

const NavLeftButton = registerComponent(LeftButtons);

/** The left button of a main screen: the menu and the bell, or a back arrow when the screen was pushed. */
export function makeNavLeftButtonComponent(
  parentComponentId: string,
  { showBackButton }: Pick<Props, 'showBackButton'> = {},
): TopBarButton {
  return {
    id: 'nav-left-button',
    component: makeLayoutComponent(NavLeftButton, { parentComponentId, showBackButton }),
  };
}
