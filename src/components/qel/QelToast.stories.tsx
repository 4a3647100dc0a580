/*
 * Shows the toast card in the catalogue, drawn in place for most stories and opened through
 * `useToast` for the last one. The gallery covers the variants, a bare title, and cards with one
 * and two actions.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { QelButton } from './QelButton';
import { QelToast, type QelToastProps } from './QelToast';
import { useToast } from './useToast';

const VARIANTS = ['default', 'success', 'error', 'loading'] as const;

/**
 * `actions` comes after the spread, so the opened toast has just the one button that closes it,
 * whatever the args hold.
 */
function Launcher(props: QelToastProps) {
  const { open, close } = useToast(QelToast);
  return (
    <QelButton onPress={() => open({ ...props, actions: [{ text: 'Dismiss', onPress: close }] })}>Show toast</QelButton>
  );
}

const meta: Meta<typeof QelToast> = {
  component: QelToast,
  decorators: [inColumn()],
  args: { title: 'Transaction saved', description: 'We updated the category for you.' },
  argTypes: { variant: selectOf(VARIANTS) },
};
export default meta;

type Story = StoryObj<typeof QelToast>;

export const Default: Story = {};

export const Gallery: Story = {
  // The last card has both `onPress` and actions, the case in which the toast takes the role of a
  // link.
  render: (args) => (
    <>
      {VARIANTS.map((variant) => (
        <QelToast key={variant} {...args} variant={variant} />
      ))}
      <QelToast title="Copied!" />
      <QelToast {...args} actions={[{ text: 'Undo', onPress: fn() }]} />
      <QelToast
        {...args}
        onPress={fn()}
        actions={[
          { text: 'Create', onPress: fn() },
          { text: 'Dismiss', onPress: fn() },
        ]}
      />
    </>
  ),
};

export const OnScreen: Story = { render: (args) => <Launcher {...args} /> };
