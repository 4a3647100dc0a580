/*
 * Shows the full-screen error with its stock texts, first without a button and then with one that
 * a retry handler brings in.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { ErrorScreen } from './ErrorScreen';

const meta = { component: ErrorScreen, parameters: { layout: 'fullscreen' } } satisfies Meta<typeof ErrorScreen>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
export const WithRetry: StoryObj<typeof meta> = { args: { screenError: { onRetry: fn() } } };
