/*
 * Shows the institution status screen in the catalogue with a notice, without one, and with new
 * connections disabled. The setup shared by the stories gives each the sample institution, mocked
 * notices and a modal context.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockNotices, SAMPLE_INSTITUTION } from '@/screens/institutions/institutions.fixtures';
import { InstitutionStatusContainerRoute } from './routes';

const meta = {
  component: InstitutionStatusContainerRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks([mockNotices({})]), withModalContext],
  args: { institution: SAMPLE_INSTITUTION },
} satisfies Meta<typeof InstitutionStatusContainerRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * Storybook adds a story's decorators inside those of meta, so these mocks sit closer to the
 * component.
 */
export const NoNotice: Story = { decorators: [withMocks([mockNotices()])] };
export const NewConnectionsDisabled: Story = {
  args: { institution: { ...SAMPLE_INSTITUTION, newConnectionsDisabled: true } },
};
