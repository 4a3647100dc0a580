/*
 * Shows the loading placeholder in the catalogue: as plain shapes, sized by hidden text, and
 * giving way to its content. The `isLoading` arg starts as true, so stories that pass their args
 * on are sized by classes alone.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { TOGGLE, Specimen, inColumn, Row } from '@/catalogue/specimens';
import { QelSkeleton } from './QelSkeleton';
import { QelText } from './QelText';
import { QelView } from './QelView';

const meta: Meta<typeof QelSkeleton> = {
  component: QelSkeleton,
  decorators: [inColumn('items-start')],
  args: { isLoading: true },
  argTypes: { isLoading: TOGGLE },
};
export default meta;

type Story = StoryObj<typeof QelSkeleton>;

export const Default: Story = { args: { className: 'h-4 w-40' } };

/**
 * The pill is the plain box with rounder corners from its classes; only the circle has a part of
 * its own.
 */
export const Shapes: Story = {
  render: (args) => (
    <Row className="items-end gap-xl">
      <Specimen caption="box" className="flex-col-reverse items-center">
        <QelSkeleton {...args} className="size-12" />
      </Specimen>
      <Specimen caption="circle" className="flex-col-reverse items-center">
        <QelSkeleton.Circle {...args} className="size-12" />
      </Specimen>
      <Specimen caption="pill" className="flex-col-reverse items-center">
        <QelSkeleton {...args} className="h-2 w-24 rounded-full" />
      </Specimen>
    </Row>
  ),
};

/**
 * Ignores the args on purpose: with `isLoading` left out, the texts are laid out unseen and give
 * each placeholder its width and height.
 */
export const AutoSizingText: Story = {
  render: () => (
    <>
      {['$12,345.67', 'Checking ••1234'].map((text) => (
        <QelSkeleton.Text key={text}>
          <QelText size="2xl" weight="medium">
            {text}
          </QelText>
        </QelSkeleton.Text>
      ))}
    </>
  ),
};

/**
 * Switch `isLoading` off to see the text fade in. The size classes apply in both states, so the
 * space taken stays the same.
 */
export const Loadable: Story = {
  render: (args) => (
    <QelSkeleton {...args} className="h-7 w-64">
      <QelText size="lg" weight="medium">
        Account balance loaded
      </QelText>
    </QelSkeleton>
  ),
};

export const Gallery: Story = {
  render: (args) => (
    <Row className="gap-sm">
      <QelSkeleton.Circle {...args} className="size-10" />
      <QelView className="gap-xs">
        <QelSkeleton {...args} className="h-4 w-50" />
        <QelSkeleton {...args} className="h-4 w-40" />
      </QelView>
    </Row>
  ),
};
