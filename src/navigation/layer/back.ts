import { useEffect, useEffectEvent } from 'react';
import { listenForBack, type BackListener } from '@/platform/backButton';
import { layer } from './commands';
import { readTree } from './container';
import { getOptions } from './items';
import { frontOf, isDrawerOpen, popTarget } from './tree';

const interceptors: (() => void)[] = [];
let listener: BackListener | undefined;

/** What "back" would do now. Where a screen forbids leaving, that is nothing, but the request is still used up. */
function findBackAction(): (() => void) | undefined {
  const interceptor = interceptors.at(-1);
  if (interceptor) return interceptor;

  const tree = readTree();
  const page = tree?.routes.at(-1);
  const id = frontOf(page);
  if (!tree || !id) return undefined;
  if (isDrawerOpen(page?.state)) return () => layer.mergeOptions(id, { sideMenu: { left: { visible: false } } });

  const { popStackOnPress = true, dismissModalOnPress = true } = getOptions(id).hardwareBack ?? {};
  if (popTarget(tree, id)) return () => popStackOnPress && layer.pop(id);
  if (tree.routes.length > 1) return () => dismissModalOnPress && layer.dismissModal(id);
  return undefined;
}

export function installBack() {
  listener = listenForBack({
    canGoBack: () => findBackAction() !== undefined,
    goBack: () => findBackAction()?.(),
  });
  return listener.remove;
}

export function refreshBack() {
  listener?.refresh();
}

/** While active, Android's back button, Escape and the browser's Back call `onBack` instead. The latest one wins. */
export function useBackHandler(isActive: boolean, onBack: () => void) {
  const handleBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!isActive) return;
    const interceptor = () => handleBack();
    interceptors.push(interceptor);
    refreshBack();
    return () => void interceptors.splice(interceptors.indexOf(interceptor), 1);
  }, [isActive]);
}
