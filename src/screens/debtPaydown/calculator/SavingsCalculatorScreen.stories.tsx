/*
 * Catalogue entries for the calculator as a modal, one with the store as it stands and one with
 * settings put in beforehand.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { withModalContext } from '@/catalogue/withModalContext';
import { getSavingsCalculatorState } from '@/state/persistentUi/selectors';
import { setSavingsCalculatorState } from '@/state/persistentUi/slice';
import { DebtPaydownMethod } from '@common/generated/graphql';
import { SavingsCalculatorModal } from '../routes';

export default { component: SavingsCalculatorModal, decorators: [withModalContext] } satisfies Meta;

export const Default: StoryObj = {};

/**
 * The screen takes its first values from the store and not from props, hence the seeding.
 * AVALANCHE also makes the amount fields visible.
 */
export const WithExtraPayments: StoryObj = {
  beforeEach: seedStore(getSavingsCalculatorState, setSavingsCalculatorState, {
    debtPaydownMethod: DebtPaydownMethod.AVALANCHE,
    additionalMonthlyPayment: 250,
    additionalOneTimePayment: 1000,
  }),
};
