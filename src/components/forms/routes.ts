/*
 * Declares the routes of the screens that forms open. Each screen sits behind a dynamic import, so
 * importing a route does not load its screen, and a screen can import this module in turn without
 * a cycle at load time.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton } from '@/navigation/presets';

export const ListSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./listSelect/ListSelectScreen').then((m) => m.ListSelectScreen)),
  { routeName: 'ListSelectScreen', backgroundColor: 'background.primary', options: hideBackButton },
);

export const ColorPickerRoute = createNavigationRoute(
  lazyScreen(() => import('./ColorPicker').then((m) => m.ColorPicker)),
  { routeName: 'ColorPicker' },
);

export const EmojiPickerModalRoute = createNavigationRoute(
  lazyScreen(() => import('./EmojiPickerModal').then((m) => m.EmojiPickerModal)),
  { routeName: 'EmojiPickerModal', title: 'Choose an emoji', options: { topBar: { visible: false } } },
);
