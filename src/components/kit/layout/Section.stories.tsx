/*
 * Shows the two section styles and the headings and dividers that go with them. The shared args
 * fill every text slot of `Section`, and the shared render puts one row inside it. The other two
 * stories bring their own render, so those args do not affect them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { TextButton } from '../buttons/TextButton';
import { H1, H2, Label } from '../text/Headings';
import { MediumText } from '../text/MediumText';
import { Text } from '../text/Text';
import { Divider } from './Divider';
import { FlexContainer } from './FlexContainer';
import { Section } from './Section';
import { SectionV2, SectionV2Content, SectionV2Header, SectionV2Title } from './SectionV2';
import { TitledDivider } from './TitledDivider';

/**
 * The page background lets the section's white-space and its primary-coloured row stand apart, and
 * `px-0` lets the row run to the column's sides.
 */
const meta = {
  component: Section,
  decorators: [inColumn('bg-background-page px-0')],
  args: {
    title: 'Notifications',
    subtitle: 'Edit',
    onPressSubtitle: fn(),
    description: 'Choose what Quorvan tells you about.',
    footnote: 'You can change this at any time.',
  },
  // Children are given here because a section without them draws no bordered block and no top
  // margin on its header.
  render: (args) => (
    <Section {...args}>
      <FlexContainer padding="default" backgroundColor="background.primary">
        <Text>Large transactions</Text>
      </FlexContainer>
    </Section>
  ),
} satisfies Meta<typeof Section>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The lighter section is put together from its parts, so the action beside the title is an
 * ordinary child of the header.
 */
export const Light: Story = {
  render: () => (
    <FlexContainer column paddingHorizontal="default">
      <SectionV2>
        <SectionV2Header>
          <SectionV2Title>Accounts</SectionV2Title>
          <TextButton>See all</TextButton>
        </SectionV2Header>
        <SectionV2Content padding="default" borderRadius="default" backgroundColor="background.primary">
          <Text>
            Joint <MediumText>checking</MediumText>
          </Text>
        </SectionV2Content>
      </SectionV2>
    </FlexContainer>
  ),
};

/**
 * The last divider has no title, so its two lines meet and look like one.
 */
export const HeadingsAndDividers: Story = {
  render: () => (
    <FlexContainer column padding="default" backgroundColor="background.primary">
      <H1 text="Welcome back" centered includeBottomMargin />
      <H2 text="Sign in to see your household." centered />
      <Divider />
      <Label text="Email" />
      <TitledDivider title="Earlier" tall />
      <TitledDivider lightLine />
    </FlexContainer>
  ),
};
