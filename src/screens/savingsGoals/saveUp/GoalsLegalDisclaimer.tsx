/*
 * Shows the shared legal text; having no props, the memoized component is spared its parent's
 * re-renders.
 */
import { memo } from 'react';
import { QelText } from '@/components/qel/QelText';
import { GOALS_LEGAL_DISCLAIMER } from '@common/copy/savingsGoals';

export const GoalsLegalDisclaimer = memo(function GoalsLegalDisclaimer() {
  return (
    <QelText size="xs" color="secondary" className="px-2xs pt-2xs">
      {GOALS_LEGAL_DISCLAIMER}
    </QelText>
  );
});
