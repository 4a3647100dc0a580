import { useEffect, useEffectEvent } from 'react';
import { listenForBack } from '@/platform/backButton';
import { layer } from './commands';
import { readTree } from './container';
import { followHistory, syncHistory, type Cover } from './history';
import { getOptions, isChanged } from './items';
import { getCoverId } from './overlays';
import { frontOf, isDrawerOpen, popTarget } from './tree';

const interceptors: Cover[] = [];

const getFront = () => frontOf(readTree()?.routes.at(-1));

function closeDrawer() {
  layer.mergeOptions(getFront() ?? '', { sideMenu: { left: { visible: false } } });
}

/** What lies over the screen in front, the topmost last. */
const getCovers = () =>
  isDrawerOpen(readTree()?.routes.at(-1)?.state) ? [closeDrawer, ...interceptors] : interceptors;

const stay = () => {};

/** What "back" would do now. Where a screen forbids leaving, that is nothing, but the request is still used up. */
function findBackAction(): (() => void) | undefined {
  if (getCoverId()) return stay;
  const cover = getCovers().at(-1);
  if (cover) return cover;

  const tree = readTree();
  const id = getFront();
  if (!tree || !id) return undefined;

  const { popStackOnPress = true, dismissModalOnPress = true } = getOptions(id).hardwareBack ?? {};
  if (popTarget(tree, id)) return () => popStackOnPress && layer.pop(id);
  if (tree.routes.length > 1) return () => dismissModalOnPress && layer.dismissModal(id);
  return undefined;
}

export function installBack() {
  const removers = [
    followHistory(getCovers),
    listenForBack({
      canGoBack: () => findBackAction() !== undefined,
      goBack: () => findBackAction()?.(),
      losesChanges: () => getCovers().length === 0 && isChanged(getFront() ?? ''),
    }),
  ];
  return () => removers.forEach((remove) => remove());
}

/** While active, Android's back button, Escape and the browser's Back call `onBack` instead. The latest one wins. */
export function useBackHandler(isActive: boolean, onBack: () => void) {
  const handleBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!isActive) return;
    const interceptor = () => handleBack();
    interceptors.push(interceptor);
    syncHistory();
    return () => {
      interceptors.splice(interceptors.indexOf(interceptor), 1);
      syncHistory();
    };
  }, [isActive]);
}
