/*
 * Shows the link in its tones, sizes, weights and icon arrangements. Most stories spread the
 * shared args, which include a mock `onPress`, and vary one prop per link. That mock matters: a
 * link with neither a handler nor an `href` counts as disabled, and one with a handler never opens
 * its `href`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { TOGGLE, Specimen, inColumn, Row, selectOf } from '@/catalogue/specimens';
import { QelExternalLinkIcon, QelSettingsIcon } from './QelIcon';
import { QelLink } from './QelLink';

const TONES = ['default', 'neutral-primary', 'neutral-secondary', 'danger'] as const;
const SIZES = ['2xs', 'xs', 'sm', 'base', 'lg', '20', 'xl', '2xl', '3xl'] as const;
const WEIGHTS = ['medium', 'book'] as const;
const HELP_CENTER = 'https://help.quorvan.example';

/**
 * The mock handler keeps the links enabled and makes `endIcon` draw a chevron by default.
 */
const meta: Meta<typeof QelLink> = {
  component: QelLink,
  decorators: [inColumn('items-start gap-sm')],
  args: { children: 'Link text', tone: 'default', size: 'base', weight: 'medium', disabled: false, onPress: fn() },
  argTypes: { tone: selectOf(TONES), size: selectOf(SIZES), weight: selectOf(WEIGHTS), disabled: TOGGLE },
};
export default meta;

type Story = StoryObj<typeof QelLink>;

export const Default: Story = {};

export const Tones: Story = {
  // The tone is set after the args, so the tone control has no effect here, while size and weight
  // still follow theirs.
  render: (args) => (
    <>
      {TONES.map((tone) => (
        <QelLink key={tone} {...args} tone={tone} endIcon>
          {tone}
        </QelLink>
      ))}
    </>
  ),
};

export const Sizes: Story = {
  render: (args) => (
    <>
      {SIZES.map((size) => (
        <QelLink key={size} {...args} size={size} endIcon>
          Size {size}
        </QelLink>
      ))}
    </>
  ),
};

export const Weights: Story = {
  render: (args) => (
    <>
      {WEIGHTS.map((weight) => (
        <QelLink key={weight} {...args} weight={weight}>
          Weight {weight}
        </QelLink>
      ))}
    </>
  ),
};

export const WithIcons: Story = {
  // The second link clears the inherited `onPress`. Otherwise the mock would take the press and
  // the automatic icon would be a chevron instead of the external-link icon.
  render: (args) => (
    <>
      <QelLink {...args} endIcon>
        Default chevron
      </QelLink>
      <QelLink {...args} href={HELP_CENTER} onPress={undefined} endIcon>
        External link
      </QelLink>
      <QelLink {...args} icon={<QelSettingsIcon size="2xs" />}>
        Leading icon
      </QelLink>
      <QelLink {...args} endIcon={<QelExternalLinkIcon size="2xs" />}>
        Custom end icon
      </QelLink>
    </>
  ),
};

/**
 * Here too `onPress` must be cleared for the `href` to be used.
 */
export const ExternalLink: Story = {
  args: { href: HELP_CENTER, endIcon: true, children: 'Visit help center', onPress: undefined },
};

/**
 * The end icon takes the same secondary colour as the text, whatever the tone.
 */
export const Disabled: Story = { args: { disabled: true, endIcon: true, children: 'Disabled link' } };

export const Gallery: Story = {
  // Renders without args, so each link needs a handler of its own to appear enabled.
  render: () => (
    <>
      {SIZES.map((size) => (
        <Specimen key={size} caption={`size=${size}`} className="self-stretch">
          {WEIGHTS.map((weight) => (
            <Row key={weight}>
              {TONES.map((tone) => (
                <QelLink
                  key={tone}
                  size={size}
                  weight={weight}
                  tone={tone}
                  endIcon
                  onPress={fn()}
                  className="max-w-full"
                >
                  {tone}
                </QelLink>
              ))}
            </Row>
          ))}
        </Specimen>
      ))}
    </>
  ),
};
