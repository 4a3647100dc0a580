import type { Meta, StoryObj } from '@storybook/react-native';

import { QelView } from '@/components/qel/QelView';
import { setPrivacyMode } from '@/state/persistentUi/slice';
import { getStore } from '@/state/storeRef';

import { FloatingDemoModeButton } from './FloatingDemoModeButton';

const meta = {
  component: FloatingDemoModeButton,
  render: () => (
    <QelView className="h-32 bg-background-page">
      <FloatingDemoModeButton />
    </QelView>
  ),
  beforeEach() {
    getStore().dispatch(setPrivacyMode(true));
    return () => void getStore().dispatch(setPrivacyMode(false));
  },
} satisfies Meta<typeof FloatingDemoModeButton>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
