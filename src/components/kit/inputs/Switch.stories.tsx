/*
 * Stories for `Switch`, which keeps no value of its own. `LiveSwitch` supplies the missing state,
 * so that a press in the catalogue moves the knob. The gallery draws both sizes, each off and on,
 * enabled and disabled.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { inColumn, Row, TOGGLE } from '@/catalogue/specimens';
import { Switch, type SwitchProps } from './Switch';

function LiveSwitch(props: SwitchProps) {
  // The story's `value` only seeds the state. The two props after the spread override it, or the
  // knob would stay put.
  const [value, setValue] = useState(props.value);
  return <Switch {...props} value={value} onValueChange={setValue} />;
}

const meta = {
  component: Switch,
  decorators: [inColumn('items-start')],
  args: { value: true, accessibilityLabel: 'Notifications' },
  argTypes: { disabled: TOGGLE, small: TOGGLE },
  render: (args) => <LiveSwitch {...args} />,
} satisfies Meta<typeof Switch>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: (args) => (
    <>
      {[false, true].map((small) => (
        <Row key={String(small)} className="gap-default">
          <LiveSwitch {...args} small={small} value={false} />
          <LiveSwitch {...args} small={small} value />
          <LiveSwitch {...args} small={small} value={false} disabled />
          <LiveSwitch {...args} small={small} value disabled />
        </Row>
      ))}
    </>
  ),
};
