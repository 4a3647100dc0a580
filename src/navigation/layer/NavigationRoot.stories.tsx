import type { Meta, StoryObj } from '@storybook/react-native';
import { layer } from './commands';
import { NavigationRoot } from './NavigationRoot';
import { screen, setUpTrial, splitRoot, stack, tabsRoot, takeEvents } from './trial.fixtures';
import type { Layout } from './types';

const meta = { title: 'Navigation/Layer', component: NavigationRoot, parameters: { layout: 'fullscreen' } } satisfies Meta;
export default meta;

const withRoot = (root: () => Layout): StoryObj => ({
  beforeEach() {
    setUpTrial();
    layer.setRoot(root());
    // The layer's browser flows give their commands through this.
    Object.assign(globalThis, { trial: { layer, screen, stack, splitRoot, takeEvents } });
  },
});

export const Tabs = withRoot(tabsRoot);
export const SplitView = withRoot(splitRoot);
