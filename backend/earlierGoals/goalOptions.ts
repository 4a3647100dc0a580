import { PICTURES_PATH } from '../pictures/pictures.ts';

const option = (type: 'asset' | 'debt', objective: string, defaultName: string, picture: string) => ({
  type,
  objective,
  defaultName,
  defaultImageStorageProvider: 'local',
  defaultImageStorageProviderId: `${PICTURES_PATH}/${picture}.svg`,
  description: null,
  allowMultiSelect: objective !== 'emergency_fund',
});

export const GOAL_OPTIONS = [
  option('asset', 'emergency_fund', 'Emergency Fund', 'emergency-fund'),
  option('asset', 'home_down_payment', 'Down Payment', 'down-payment'),
  option('asset', 'car', 'Car', 'car'),
  option('asset', 'vacation', 'Vacation', 'vacation'),
  option('asset', 'wedding', 'Wedding', 'wedding'),
  option('asset', 'education', 'Education', 'education'),
  option('asset', 'retirement', 'Retirement', 'retirement'),
  option('asset', 'savings', 'Savings', 'savings'),
  option('debt', 'pay_off_credit_card_debt', 'Credit Card', 'credit-card'),
  option('debt', 'pay_off_student_loans', 'Student Loans', 'student-loans'),
  option('debt', 'pay_off_car_loan', 'Auto Loan', 'auto-loan'),
  option('debt', 'pay_off_mortgage', 'Mortgage', 'mortgage'),
  option('debt', 'other_debt', 'Other Debt', 'other-debt'),
];

export const SAVING_OBJECTIVES = GOAL_OPTIONS.filter(({ type }) => type === 'asset').map(({ objective }) => objective);
