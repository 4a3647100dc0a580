/*
 * Shows the offer of a backup provider in Storybook, inside a modal context: once from Plaid to MX
 * and once from Plaid to Finicity. The stories share one set of args, in which the failed provider
 * stands first in the order, at priority 0.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { DataProviderLegacy } from '@common/generated/graphql';
import { withModalContext } from '@/catalogue/withModalContext';
import { LinkInstitutionDataProviderFallbackScreenRoute } from '../routes';

const meta = {
  component: LinkInstitutionDataProviderFallbackScreenRoute,
  decorators: [withModalContext],
  args: {
    currentDataProvider: DataProviderLegacy.PLAID,
    fallbackInstitutionDataProvider: { dataProvider: DataProviderLegacy.MX, dataProviderInstitutionId: 'mx_3' },
    dataProviderPriority0: 0,
    institutionId: 'tidewell',
    institutionName: 'Tidewell Bank',
    onPressFallback: fn(),
  },
} satisfies Meta<typeof LinkInstitutionDataProviderFallbackScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
/**
 * The screen writes out the providers' names alone, so the bank's name set here reaches just the
 * tracked event.
 */
export const FinicityFallback: StoryObj<typeof meta> = {
  args: {
    fallbackInstitutionDataProvider: { dataProvider: DataProviderLegacy.FINICITY, dataProviderInstitutionId: 'fin_4' },
    institutionName: 'Bramblegate Bank',
  },
};
