/*
 * Shows the floating button over a short stretch of page, with privacy mode switched on in the
 * store.
 */
import type { Meta, StoryObj } from '@storybook/react-native';

import { seedStore } from '@/catalogue/seedStore';
import { QelView } from '@/components/qel/QelView';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { setPrivacyMode } from '@/state/persistentUi/slice';

import { FloatingDemoModeButton } from './FloatingDemoModeButton';

/**
 * The button renders nothing while privacy mode is off, hence the seeding. It is positioned
 * absolutely and adds no height, so the box needs its own.
 */
const meta = {
  component: FloatingDemoModeButton,
  render: () => (
    <QelView className="h-32 bg-background-page">
      <FloatingDemoModeButton />
    </QelView>
  ),
  beforeEach: seedStore(getIsPrivacyMode, setPrivacyMode, true),
} satisfies Meta<typeof FloatingDemoModeButton>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
