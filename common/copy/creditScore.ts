export const CREDIT_SCORE = { TOOLTIP: 'Checking your score here never affects your credit.' };
