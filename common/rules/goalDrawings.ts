/** What the server draws to explain goals. */
export type GoalDrawing =
  'hero' | 'onTrack' | 'spending' | 'debtFree' | 'savingsGoals' | 'debts' | 'allSet' | 'onComputer';

/** Each is drawn for both themes. */
export type GoalDrawingFile = `goals-${GoalDrawing}-${'light' | 'dark'}.svg`;
