import { useLayoutEffect } from 'react';
import { addComponent, getItem, mergeItemOptions, useOptions } from '@/navigation/layer/items';
import { BarView } from '@/navigation/layer/views/Bar';
import { getRouteDefaultOptions } from '@/navigation/layouts';
import type { AnyRoute } from '@/navigation/route';
import { getTheme } from '@/state/selectors';
import { getStore } from '@/state/storeRef';
import { STORY_NAVIGATION } from './StorybookApp';

const id = STORY_NAVIGATION.componentId;

/**
 * A story's title and buttons land in the bar of the catalogue's screen, which is put back when the story leaves.
 * Where that bar is hidden, they are drawn here. Stands before the story, so that it runs before the story's `NavBar`.
 */
export function StoryTopBar({ route }: { route?: AnyRoute }) {
  const options = useOptions(id);

  useLayoutEffect(() => {
    const { name, ...before } = getItem(id) ?? {};
    if (!name) return;
    const { visible, ...topBar } =
      (route && getRouteDefaultOptions(route, getTheme(getStore().getState())).topBar) ?? {};
    mergeItemOptions(id, { topBar: { title: { text: '' } } });
    if (visible !== false) mergeItemOptions(id, { topBar });
    return () => {
      if (getItem(id)) addComponent({ id, name, ...before });
    };
  }, [route]);

  const { visible, ...topBar } = options.topBar ?? {};
  const hasContent = topBar.title?.text || topBar.title?.component || topBar.rightButtons?.length;
  return visible === false && hasContent ? <BarView id={id} options={{ ...options, topBar }} /> : null;
}
