import { endTrace } from '@/lib/errors/tracing';
import { getFrontId, onLayerEvent } from '@/navigation/layer/events';
import { addLayoutProcessor } from '@/navigation/layer/processors';
import { CommandName, type Layout } from '@/navigation/layer/types';

type Wait = {
  operation: 'launch' | 'tab' | 'navigation';
  startedAt: number;
  /** What the command shows. Not every command leads to another screen, and a later one isn't what it waited for. */
  layout?: Layout;
};

function holds({ component, stack, bottomTabs, sideMenu, splitView }: Layout, id: string): boolean {
  if (component) return component.id === id;
  const parts = stack?.children ?? bottomTabs?.children ?? [sideMenu?.center ?? splitView?.detail ?? {}];
  return parts.some((part) => holds(part, id));
}

/** Times how long the first screen takes from `launchedAt`, and each later one from the command that asks for it. */
export function traceScreens(launchedAt: number): void {
  let wait: Wait | undefined = getFrontId() ? undefined : { operation: 'launch', startedAt: launchedAt };

  function begin(next: Omit<Wait, 'startedAt'>) {
    if (wait?.operation !== 'launch') wait = { ...next, startedAt: Date.now() };
  }
  addLayoutProcessor((layout, command) => {
    if (command !== CommandName.ShowOverlay) begin({ operation: 'navigation', layout });
    return layout;
  });
  onLayerEvent('tabSelected', () => begin({ operation: 'tab' }));

  onLayerEvent('didAppear', ({ componentId, componentName }) => {
    if (wait && (!wait.layout || holds(wait.layout, componentId))) {
      endTrace(wait.operation, componentName, wait.startedAt);
    }
    wait = undefined;
  });
}
