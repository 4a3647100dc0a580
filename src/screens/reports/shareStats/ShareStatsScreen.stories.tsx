/*
 * Opens the share screen's route inside a modal context with sample wording. The bundled coins
 * image is turned into a URI, because the screen takes its screenshot as a string and not as an
 * imported module.
 */
import { Asset } from 'expo-asset';
import type { Meta, StoryObj } from '@storybook/react-native';
import { COINS_IMAGE } from '@/catalogue/images/sampleImages';
import { withModalContext } from '@/catalogue/withModalContext';
import { ShareStatsScreenRoute } from '../routes';

const meta = {
  component: ShareStatsScreenRoute,
  decorators: [withModalContext],
  args: {
    sharedTitle: 'I saved $4,200 this year with Quorvan',
    sharedSubtitle: 'Net worth up 18% since I started budgeting',
    sharedFooter: 'Join me on Quorvan',
    sharedContent: 'Check out my Quorvan stats!',
    sharedScreenshotUri: Asset.fromModule(COINS_IMAGE).uri,
  },
} satisfies Meta<typeof ShareStatsScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
