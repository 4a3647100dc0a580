import { captureException } from '@/lib/errors/errorService';
import { NAVIGATION_ROUTE_CHANGE } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { getItem, notifyViews } from './items';
import type { AppearEvent, LayerEvents } from './types';

/** Not every change moves something, so the end of a transition is awaited only this long. */
const LONGEST_TRANSITION_MS = 700;

type Listeners = { [Type in keyof LayerEvents]: Set<(event: LayerEvents[Type]) => void> };

const listeners: Listeners = {
  willAppear: new Set(),
  didAppear: new Set(),
  didDisappear: new Set(),
  didLoadInView: new Set(),
  modalDismissed: new Set(),
  buttonPressed: new Set(),
  tabSelected: new Set(),
  tabPressedAgain: new Set(),
};

/** Listens to the layer; the result ends the subscription. */
export function onLayerEvent<Type extends keyof LayerEvents>(type: Type, listener: (event: LayerEvents[Type]) => void) {
  listeners[type].add(listener);
  return () => void listeners[type].delete(listener);
}

export function emit<Type extends keyof LayerEvents>(type: Type, event: LayerEvents[Type]) {
  for (const listener of [...listeners[type]]) {
    try {
      listener(event);
    } catch (error) {
      captureException(error);
    }
  }
}

onLayerEvent('didAppear', ({ componentName }) => events.emit(NAVIGATION_ROUTE_CHANGE, { routeName: componentName }));

let front: AppearEvent | undefined;
let afterTransition: (() => void) | undefined;
let timer: ReturnType<typeof setTimeout> | undefined;

export const getFrontId = () => front?.componentId;

export function endTransition() {
  clearTimeout(timer);
  const waiting = afterTransition;
  afterTransition = undefined;
  waiting?.();
}

/** Tells a change that has been drawn: will appear, did disappear, did appear, and dismissed modals last. */
export function announce(frontId: string | undefined, dismissedIds: string[], hasTransition: boolean) {
  endTransition();
  const hasChanged = frontId !== front?.componentId;
  const item = frontId && hasChanged ? getItem(frontId) : undefined;
  const leaving = hasChanged ? front : undefined;
  const coming =
    frontId && item?.name ? { componentId: frontId, componentName: item.name, passProps: item.passProps } : undefined;
  if (hasChanged) {
    front = coming;
    notifyViews();
  }
  afterTransition = () => {
    if (leaving) emit('didDisappear', { componentId: leaving.componentId, componentName: leaving.componentName });
    if (coming) emit('didAppear', coming);
    for (const componentId of dismissedIds) emit('modalDismissed', { componentId });
  };
  if (coming) emit('willAppear', coming);
  if (hasTransition) timer = setTimeout(endTransition, LONGEST_TRANSITION_MS);
  else endTransition();
}

/** For a body that was loaded on demand and may have missed its screen's appearance. */
export function announceLoaded(componentId: string) {
  if (front?.componentId === componentId && !afterTransition) emit('didLoadInView', { componentId });
}
