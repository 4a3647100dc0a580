import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { useEffect } from 'react';
import { inView } from '@/catalogue/specimens';
import { ActionSheet } from './ActionSheet';
import { DefaultButton } from '../buttons/DefaultButton';
import { useActionSheet } from './useActionSheet';

const meta = {
  component: ActionSheet,
  decorators: [inView('items-start p-default')],
  parameters: { capture: 'fullScreen' },
  args: {
    options: [
      { title: 'Take photo', onPress: fn() },
      { title: 'Choose from library', onPress: fn() },
      { title: 'Remove photo', style: 'destructive', onPress: fn() },
    ],
  },
  render: function Opened(args) {
    const [renderSheet, show] = useActionSheet();
    useEffect(show, [show]);
    return renderSheet({ ...args, children: <DefaultButton onPress={show}>Edit photo</DefaultButton> });
  },
} satisfies Meta<typeof ActionSheet>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithTitle: Story = { args: { title: 'Profile photo' } };
