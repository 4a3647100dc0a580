/*
 * Adjusts layouts according to the command that shows them: a modal's stack gets a close button, a
 * pushed screen gives up the drawer's edge swipe, and the first component learns the command's
 * name. The close button and its listener share no state, since the button's id carries the id of
 * the component to dismiss. Nothing takes effect until `addLayoutProcessors` is called.
 */
import { toColorPair } from './barStyles';
import { layer } from './layer/commands';
import { onLayerEvent } from './layer/events';
import { combineOptions } from './layer/options';
import { addLayoutProcessor, type LayoutProcessor } from './layer/processors';
import { CommandName, type ComponentLayout, type Layout, type LayerEvents, type TopBarButton } from './layer/types';

const CLOSE_BUTTON_PREFIX = 'close-';

/** Edits the layout's own component, or else the first one of its stack. */
function editFirstComponent(layout: Layout, edit: (component: ComponentLayout) => ComponentLayout): Layout {
  if (layout.component) return { component: edit(layout.component) };
  const [first, ...rest] = layout.stack?.children ?? [];
  // An empty stack, or one that starts with something other than a component, comes back
  // unchanged.
  if (!first?.component) return layout;
  return { stack: { ...layout.stack, children: [{ component: edit(first.component) }, ...rest] } };
}

const addModalCloseButton: LayoutProcessor = (layout, command) => {
  if (command !== CommandName.ShowModal || !layout.stack) return layout;
  const page = toColorPair('background.page');
  return editFirstComponent(layout, ({ options, ...component }) => {
    const closeButton: TopBarButton = { id: `${CLOSE_BUTTON_PREFIX}${component.id}`, icon: 'x' };
    // The page colour comes first, so that a background in the screen's own options wins over it.
    return {
      ...component,
      options: combineOptions({ layout: { backgroundColor: page, componentBackgroundColor: page } }, options, {
        topBar: { rightButtons: [...(options?.topBar?.rightButtons ?? []), closeButton] },
      }),
    };
  });
};

function closeModalOnPress({ buttonId }: LayerEvents['buttonPressed']) {
  // For a component `c7` the button's id is `close-c7`, and cutting off the prefix gives `c7` to
  // dismiss. Other buttons are ignored.
  if (buttonId.startsWith(CLOSE_BUTTON_PREFIX)) layer.dismissModal(buttonId.slice(CLOSE_BUTTON_PREFIX.length));
}

/** On a pushed screen, a swipe from the edge goes back instead of opening the drawer. */
const disableSideMenu: LayoutProcessor = (layout, command) => {
  if (command !== CommandName.Push || !layout.component) return layout;
  const options = { ...layout.component.options, sideMenu: { left: { enabled: false } } };
  return { component: { ...layout.component, options } };
};

const addCommandName: LayoutProcessor = (layout, command) =>
  editFirstComponent(layout, (component) => ({
    ...component,
    passProps: { ...component.passProps, commandUsedToShowScreen: command },
  }));

export function addLayoutProcessors() {
  addLayoutProcessor(addModalCloseButton);
  addLayoutProcessor(disableSideMenu);
  addLayoutProcessor(addCommandName);
  onLayerEvent('buttonPressed', closeModalOnPress);
}
