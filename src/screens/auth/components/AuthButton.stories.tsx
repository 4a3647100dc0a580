/*
 * Catalogue entries for the sign-in button of each provider. The single stories change a few args
 * of the shared meta, while the gallery draws every provider in its plain, pending and disabled
 * states.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { AUTH_PROVIDER_TO_LABEL } from '@/lib/auth/providers';
import { AuthButton } from './AuthButton';

/**
 * `as const` keeps the literal names, which type the provider in the gallery and index the label
 * table.
 */
const PROVIDERS = ['google', 'apple'] as const;

const meta = {
  component: AuthButton,
  decorators: [inColumn()],
  args: { provider: 'google', text: 'Continue with Google', onPress: fn() },
  argTypes: { provider: selectOf(PROVIDERS), pending: TOGGLE, disabled: TOGGLE },
} satisfies Meta<typeof AuthButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Google: Story = { args: { provider: 'google', text: 'Continue with Google' } };

export const Apple: Story = { args: { provider: 'apple', text: 'Continue with Apple' } };

export const Pending: Story = { args: { pending: true } };

export const Disabled: Story = { args: { disabled: true } };

export const Gallery: Story = {
  render: (args) => (
    <>
      {PROVIDERS.map((provider) => {
        // Provider and text come after the args, so those two controls have no effect in the
        // gallery, while others such as onPress still reach each button.
        const props = { ...args, provider, text: `Continue with ${AUTH_PROVIDER_TO_LABEL[provider]}` };
        return (
          <Specimen key={provider} caption={provider}>
            <AuthButton {...props} />
            <AuthButton {...props} pending />
            <AuthButton {...props} disabled />
          </Specimen>
        );
      })}
    </>
  ),
};
