/*
 * Catalogue stories for `TextInput`. The input shows whatever `value` it is given, so small
 * wrappers hold the text or the amount in state and feed it back after each change. A story's args
 * are merged over the shared ones and reach the wrapper through `render`; the money and accessory
 * stories bring a `render` of their own.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { isIOS } from '@/platform/device';
import { QelText } from '../qel/QelText';
import { TextInput, type TextInputProps } from './TextInput';

/**
 * `initialValue` is for the wrapper alone, which takes it out before it spreads the rest on the
 * input.
 */
type Args = TextInputProps & { initialValue?: string };

function FieldBox({ children }: PropsWithChildren) {
  return <View className="rounded-md border border-border-primary bg-background-primary p-sm">{children}</View>;
}

/**
 * The initial value is read on mount only, so changing that arg later leaves the text as it is.
 */
function StatefulTextInput({ initialValue = '', onChangeText, ...props }: Args) {
  const [text, setText] = useState(initialValue);
  return (
    <FieldBox>
      <TextInput
        {...props}
        value={text}
        onChangeText={(next: string) => {
          // The state has to follow each keystroke, or the field would fall back to its old text.
          // The story's own handler hears the same text afterwards.
          setText(next);
          onChangeText?.(next);
        }}
      />
    </FieldBox>
  );
}

/**
 * With `isMoneyInput` the handler gets a number, not a text, so the state setter fits as it is:
 * "12.5" arrives as 12, the cents being dropped. `Args` rules that mode out, hence the separate
 * wrapper.
 */
function StatefulMoneyInput() {
  const [dollars, setDollars] = useState(0);
  return (
    <FieldBox>
      <TextInput aria-label="Amount" isMoneyInput value={dollars} onChangeText={setDollars} />
    </FieldBox>
  );
}

export default {
  decorators: [inColumn('bg-background-page')],
  render: (args) => <StatefulTextInput {...args} />,
  args: { placeholder: 'Type something…', onChangeText: fn() },
  argTypes: { keyboardType: selectOf(['default', 'number-pad', 'email-address', 'phone-pad', 'decimal-pad']) },
} satisfies Meta<Args>;

type Story = StoryObj<Args>;

export const Default: Story = {};
export const Prefilled: Story = { args: { initialValue: 'Acme Savings' } };
export const Multiline: Story = { args: { multiline: true, placeholder: 'Write a note…' } };
export const Password: Story = { args: { secureTextEntry: true, placeholder: 'Password' } };
export const ReadOnly: Story = { args: { editable: false, initialValue: 'Read-only value' } };
export const Money: Story = { render: () => <StatefulMoneyInput /> };

export const WithAccessoryView: Story = {
  args: {
    placeholder: isIOS ? 'Focus me to show the toolbar' : 'Android has no accessory',
    accessoryViewIdSuffix: 'story',
  },
  // An element is built here rather than in the args. The suffix does come from them and makes the
  // bar's id end in "story".
  render: (args) => (
    <StatefulTextInput
      {...args}
      accessoryView={
        <View className="flex-1 flex-row items-center justify-between p-default">
          <QelText size="sm" color="secondary">
            Input accessory toolbar
          </QelText>
          <Touchable onPress={fn()}>
            <QelText size="sm" weight="medium" color="link">
              Done
            </QelText>
          </Touchable>
        </View>
      }
    />
  ),
};
