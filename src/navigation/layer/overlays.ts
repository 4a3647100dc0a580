/*
 * Holds the overlays' ids and one cover's id, while the components themselves go through
 * `addComponent` and `forgetItems`.
 */
import { addComponent, forgetItems, notifyViews, useLayerValue } from './items';
import type { ComponentLayout } from './types';

let overlayIds: readonly string[] = [];
let coverId: string | undefined;

export const useOverlayIds = () => useLayerValue(() => overlayIds);

export const getCoverId = () => coverId;
export const useCoverId = () => useLayerValue(getCoverId);

export function replaceCover(component?: ComponentLayout) {
  const earlierId = coverId;
  coverId = component && addComponent(component);
  forgetItems(earlierId ? [earlierId] : []);
  notifyViews();
}

export function addOverlay(component: ComponentLayout) {
  const id = addComponent(component);
  // An id that is already listed moves to the end instead of appearing twice: [a, b] with a
  // becomes [b, a].
  overlayIds = [...overlayIds.filter((other) => other !== id), id];
  notifyViews();
  return id;
}

export function removeOverlays(ids = overlayIds) {
  // Ids that are not listed are skipped; without an argument, every overlay goes.
  const removed = overlayIds.filter((id) => ids.includes(id));
  if (removed.length === 0) return;
  overlayIds = overlayIds.filter((id) => !removed.includes(id));
  forgetItems(removed);
}
