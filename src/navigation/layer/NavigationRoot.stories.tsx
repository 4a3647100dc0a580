/*
 * Offers two buttons in the catalogue that replace it with a trial root, one with tabs and a
 * drawer, the other with a split view. Both go through the same start function, which prepares the
 * trial before it sets the root.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { layer } from './commands';
import { screen, setUpTrial, splitRoot, stack, tabsRoot, takeEvents } from './trial.fixtures';
import type { Layout } from './types';

/**
 * The global `trial` exists only once a button has been pressed, so browser flows must start a
 * root first.
 */
function start(root: Layout) {
  setUpTrial();
  layer.setRoot(root);
  // The layer's browser flows give their commands through this.
  Object.assign(globalThis, { trial: { layer, screen, stack, takeEvents } });
}

function LayerTrial() {
  return (
    <View className="gap-sm p-gutter">
      <QelText color="secondary">A trial root takes the place of the catalogue until you reload.</QelText>
      <QelButton onPress={() => start(tabsRoot())}>Try tabs and drawer</QelButton>
      <QelButton onPress={() => start(splitRoot())}>Try the split view</QelButton>
    </View>
  );
}

export default { title: 'Layer', component: LayerTrial } satisfies Meta<typeof LayerTrial>;

export const Trial: StoryObj<typeof LayerTrial> = {};
