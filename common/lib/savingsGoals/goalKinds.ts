import { GOALS } from '../../copy/earlierGoals';
import type { Maybe } from '@common/lib/guards';

/** What an option to choose from, or one of the earlier goals, is for. */
export const GoalType = { Asset: 'asset', Debt: 'debt', Qualitative: 'qualitative' } as const;

/** A savings goal carries one of these in its `type`. */
export const GoalObjective = {
  EmergencyFund: 'emergency_fund',
  HomeDownPayment: 'home_down_payment',
  Car: 'car',
  Vacation: 'vacation',
  Wedding: 'wedding',
  Education: 'education',
  Retirement: 'retirement',
  Savings: 'savings',
  PayOffCreditCardDebt: 'pay_off_credit_card_debt',
  PayOffStudentLoans: 'pay_off_student_loans',
  PayOffCarLoan: 'pay_off_car_loan',
  PayOffMortgage: 'pay_off_mortgage',
  OtherDebt: 'other_debt',
} as const;

const { ASSET_GOALS_TITLE, ASSET_GOALS_SUBTITLE, DEBT_GOALS_TITLE, DEBT_GOALS_SUBTITLE } = GOALS.SELECT_GOALS;

export const COPY_FOR_GOAL_TYPE = {
  [GoalType.Asset]: { title: ASSET_GOALS_TITLE, subtitle: ASSET_GOALS_SUBTITLE },
  [GoalType.Debt]: { title: DEBT_GOALS_TITLE, subtitle: DEBT_GOALS_SUBTITLE },
};

const GROWING: readonly string[] = [GoalObjective.Retirement, GoalObjective.Education];

/** Goals that run for so long that a forecast without growth rates would mislead. */
export const isRetirementOrEducationGoal = ({ type }: { type?: Maybe<string> }) => !!type && GROWING.includes(type);
