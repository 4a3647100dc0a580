/*
 * Shows the general button in the catalogue, together with its gradient, chevron and close
 * relatives. Default is the one story driven by the controls; Gallery lays out fixed samples in
 * captioned groups, by type, by size and then by related component.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, Row, selectOf, Specimen, TOGGLE } from '@/catalogue/specimens';
import { Button } from './Button';
import { ChevronButton } from './ChevronButton';
import { Close } from './Close';
import { LegacyGradientButton } from './LegacyGradientButton';

const SIZES = ['small', 'medium', 'large'] as const;
/**
 * Feeds both the type control and the first gallery row, so a type added here appears in both.
 */
const TYPES = ['default', 'primary', 'success', 'danger', 'info', 'transparent', 'muted', 'empty'] as const;

const meta = {
  component: Button,
  decorators: [inColumn('items-start')],
  args: { text: 'Button', onPress: fn() },
  argTypes: { type: selectOf(TYPES), size: selectOf(SIZES), disabled: TOGGLE, pending: TOGGLE, round: TOGGLE },
} satisfies Meta<typeof Button>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  // In the first group each button is labelled with its own type. Each size row then has a primary
  // button with icon and text, a round one with an icon alone, a pending one and a disabled one.
  // The chevron is shown in both its collapsed and expanded states.
  render: () => (
    <>
      <Specimen caption="Types">
        <Row>
          {TYPES.map((type) => (
            <Button key={type} type={type} text={type} />
          ))}
        </Row>
      </Specimen>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <Button size={size} icon="plus" text="Add" type="primary" />
            <Button size={size} icon="plus" round />
            <Button size={size} text="Save" pending />
            <Button size={size} text="Disabled" disabled />
          </Row>
        </Specimen>
      ))}
      <Specimen caption="Gradient">
        <Row>
          <LegacyGradientButton text="Continue" />
          <LegacyGradientButton text="Continue" pending />
          <LegacyGradientButton text="Small" size="small" disabled />
        </Row>
      </Specimen>
      <Specimen caption="Chevron and close">
        <Row>
          <ChevronButton isGroupCollapsed withBorder onCollapseToggle={fn()} />
          <ChevronButton isGroupCollapsed={false} onCollapseToggle={fn()} />
          <Close onPress={fn()} />
        </Row>
      </Specimen>
    </>
  ),
};
