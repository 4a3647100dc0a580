/*
 * Shows the tag in the catalogue, alone and in a gallery with one row for each size. The controls
 * reach the gallery too, through the args spread into every tag.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { TOGGLE, Specimen, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelTag } from './QelTag';

const SIZES = ['sm', 'md'] as const;

const meta: Meta<typeof QelTag> = {
  component: QelTag,
  decorators: [inColumn('items-start')],
  args: { children: 'Vacation' },
  argTypes: { size: selectOf(SIZES), rounded: selectOf(['default', 'pill']), strong: TOGGLE },
};
export default meta;

type Story = StoryObj<typeof QelTag>;

export const Default: Story = {};

export const Gallery: Story = {
  // Props written after the spread win over the controls, so `rounded` from the controls changes
  // only the first three tags of a row.
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={size}>
          <Row>
            <QelTag {...args} size={size} />
            <QelTag {...args} size={size} strong dotColor="tag.blue" />
            <QelTag {...args} size={size} onDismiss={fn()} />
            <QelTag {...args} size={size} rounded="pill" dotColor="tag.green" onDismiss={fn()} />
          </Row>
        </Specimen>
      ))}
    </>
  ),
};
