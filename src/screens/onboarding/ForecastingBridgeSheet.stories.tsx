/*
 * Shows the forecasting sheet full screen in the component catalogue, with a mock `onDismiss` in
 * place of a real handler.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { ForecastingBridgeSheet } from './ForecastingBridgeSheet';

const meta = {
  component: ForecastingBridgeSheet,
  parameters: { capture: 'fullScreen' },
  args: { onDismiss: fn() },
} satisfies Meta<typeof ForecastingBridgeSheet>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
