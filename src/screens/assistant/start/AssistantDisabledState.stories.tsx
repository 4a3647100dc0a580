/*
 * Shows the disabled state in Storybook inside a box of set height, as the component fills its
 * parent.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { AssistantDisabledState } from './AssistantDisabledState';

const meta = { component: AssistantDisabledState, decorators: [inView('h-130')] } satisfies Meta<
  typeof AssistantDisabledState
>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
