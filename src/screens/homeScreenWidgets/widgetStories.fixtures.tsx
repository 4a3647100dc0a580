import type { StoryObj } from '@storybook/react-native';
import type { ReactElement } from 'react';
import { seedStore } from '@/catalogue/seedStore';
import { WidgetPreview } from '@/platform/homeScreenWidgets';
import { updateUser } from '@/state/user/slice';

/** Four cells by two, and two by two, on a usual phone. */
export const WIDE = { width: 342, height: 206 };
export const SQUARE = { width: 164, height: 206 };

/** Without a user every widget is a placeholder. */
const signIn = seedStore(
  ({ user }) => user.id,
  (id) => updateUser({ id }),
  '1',
);

type Size = { width: number; height: number };

/** A widget in the catalogue, drawn as on a home screen. */
export const onHomeScreen = (size: Size, draw: (size: Size) => ReactElement): StoryObj => ({
  beforeEach: signIn,
  render: () => <WidgetPreview {...size} tree={draw(size)} />,
});
