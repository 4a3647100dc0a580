/*
 * Fills in missing ids of screens and stacks, then passes the layout through the registered
 * processors, each receiving what the one before returned.
 */
import { newId } from './items';
import type { CommandName, ComponentLayout, Layout, StackLayout } from './types';

export type LayoutProcessor = (layout: Layout, command: CommandName) => Layout;

/**
 * A set, so a function added twice runs once; the order of adding is the order of running.
 */
const processors = new Set<LayoutProcessor>();

export function addLayoutProcessor(processor: LayoutProcessor) {
  processors.add(processor);
}

const identifyComponent = (component: ComponentLayout) => ({ ...component, id: component.id ?? newId('component') });

const identifyStack = ({ stack }: { stack: StackLayout }) => ({
  stack: { ...stack, id: stack.id ?? newId('stack'), children: stack.children.map(identify) },
});

/**
 * The first field found is the only one returned. Ids that were given stay; tabs, side menus and
 * split views get none of their own, and `left` and `master` pass through as they came.
 */
function identify({ component, stack, bottomTabs, sideMenu, splitView }: Layout): Layout {
  if (component) return { component: identifyComponent(component) };
  if (stack) return identifyStack({ stack });
  if (bottomTabs) return { bottomTabs: { ...bottomTabs, children: bottomTabs.children.map(identifyStack) } };
  if (sideMenu) return { sideMenu: { ...sideMenu, center: identify(sideMenu.center) } };
  if (splitView) return { splitView: { ...splitView, detail: identifyStack(splitView.detail) } };
  throw new Error('A layout needs a component, a stack, tabs, a side menu or a split view.');
}

/** Gives screens and stacks their ids first, since the processors rely on them. */
export function prepareLayout(layout: Layout, command: CommandName): Layout {
  return [...processors].reduce((result, processor) => processor(result, command), identify(layout));
}
