/*
 * Catalogue entries for the plain sign-up button and its pending, disabled and full-width forms.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, TOGGLE } from '@/catalogue/specimens';
import { SignupButton } from './SignupButton';

/**
 * The column aligns its items to the start, which is why the Wide story has to ask for
 * `self-stretch` to fill it.
 */
const meta = {
  component: SignupButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Continue', onPress: fn() },
  argTypes: { disabled: TOGGLE, isLoading: TOGGLE },
} satisfies Meta<typeof SignupButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Pending: Story = { args: { isLoading: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Wide: Story = { args: { className: 'self-stretch', children: 'Sign up' } };
