/*
 * Loads one insight and shows its heading, figures and steps, with a menu in the navigation bar.
 * The loaded status goes into the step progress hook, which says what is checked and gets the
 * status update to call on a transition. Step rows and the menu's complete and incomplete actions
 * both go through that hook. The same progress drives the counter and the confetti.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { Card } from '@/components/kit/layout/Card';
import { Screen } from '@/components/kit/layout/Screen';
import { Confetti } from '@/components/kit/motion/Confetti';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useReloadOn } from '@/navigation/useReloadOn';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import {
  Common_GetFinancialInsightDocument,
  InsightStatusEnum,
  type Common_GetFinancialInsightQuery,
} from '@common/generated/graphql';
import { getDiyStepsFromActions } from '../steps/steps';
import { useInsightStepProgress } from '../steps/useInsightStepProgress';
import { useUpdateInsightStatus } from '../useUpdateInsightStatus';
import { DiyStepRow } from './DiyStepRow';
import { InsightFigures } from './InsightFigures';
import { InsightHeading } from './InsightHeading';
import { InstructionsEmptyState } from './InstructionsEmptyState';
import { getTrackingPayload, useInsightMenu } from './useInsightMenu';

const COPY = FOUND_MONEY_ADVICE.DETAIL_PAGE;

/**
 * The query may answer with no insight. The screen handles that case, so the parts below can rely
 * on having one.
 */
export type InsightDetail = NonNullable<Common_GetFinancialInsightQuery['financialInsight']>;

/** Rains once the insight that was open here is done. */
function Celebration({ isDone }: { isDone: boolean }) {
  const [count, setCount] = useState(0);
  // Starts from the first value, so opening an insight that is already done sets off nothing.
  const wasDone = useRef(isDone);
  useEffect(() => {
    // Counts only a change from not done to done. The count is the key below, so finishing a
    // second time mounts new confetti, while unchecking a step leaves the count as it is.
    if (isDone && !wasDone.current) setCount((before) => before + 1);
    wasDone.current = isDone;
  }, [isDone]);
  return count > 0 ? <Confetti key={count} delayMs={0} /> : null;
}

function Insight({ insight }: { insight: InsightDetail }) {
  const { id, status, merchantNameDisplay, actions } = insight;
  // Kept while `actions` is the same, so the progress hook isn't handed a new array on each
  // render.
  const steps = useMemo(() => getDiyStepsFromActions(actions), [actions]);
  const progress = useInsightStepProgress({
    steps,
    currentStatus: status,
    onTransition: useUpdateInsightStatus(id),
  });
  // Marking complete or incomplete goes through the progress hook and not straight to the status
  // update, as the checkboxes depend on it too.
  const menu = useInsightMenu({
    insightId: id,
    status,
    merchantName: merchantNameDisplay,
    trackingPayload: getTrackingPayload(insight),
    onMarkComplete: progress.markAllComplete,
    onMarkIncomplete: progress.markAllIncomplete,
  });

  // React mounts a component afresh when its identity changes, so this one is made again only when
  // the menu changes.
  const menuButton = useMemo(() => makeLayoutComponent(ContextMenuNavButton, { actions: menu }), [menu]);

  // Steps are numbered from 1 through all actions, which makes the number a unique key. Checks are
  // kept by zero-based index instead, so the two must not be mixed.
  return (
    <>
      <NavBar right={{ component: menuButton }} />
      <PageBody>
        <InsightHeading insight={insight} />
        <InsightFigures insight={insight} />
        {steps.length > 0 ? (
          <Card
            largeTitleStyle
            title={COPY.INSTRUCTIONS}
            controls={
              <QelText size="sm" color={progress.allComplete ? 'success' : 'secondary'}>
                {COPY.PROGRESS(progress.completedCount, progress.totalSteps)}
              </QelText>
            }
          >
            {steps.map((step, index) => (
              <DiyStepRow
                key={step.step_number}
                step={step}
                index={index}
                totalSteps={steps.length}
                isChecked={progress.completedStepIndices.has(index)}
                onToggle={progress.handleToggle}
              />
            ))}
          </Card>
        ) : (
          <InstructionsEmptyState isCompleted={status === InsightStatusEnum.COMPLETED} />
        )}
        <View className="px-default">
          <QelText size="xs" color="secondary" className="text-center">
            {FOUND_MONEY_ADVICE.DISCLAIMER_POST_OPT_IN}
          </QelText>
        </View>
      </PageBody>
      <Celebration isDone={progress.allComplete} />
    </>
  );
}

/** One way to save: what it is about, what it is worth, and the steps to it. */
export function InsightDetailScreen({ insightId }: { insightId: string }) {
  const { data, error, refetch } = useQuery(Common_GetFinancialInsightDocument, { variables: { id: insightId } });
  // An error counts only while there is no data: a reload that fails leaves the insight on screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['advice', 'recurring'], refetch);

  // No data yet means loading, whereas data with a null insight means it is gone. `Insight` mounts
  // after both checks, so its hooks start from a loaded status.
  function drawContent() {
    if (!data) return <PageSkeleton shape="overview" />;
    if (!data.financialInsight) return <Empty icon="lightbulb" title="This opportunity no longer exists" />;
    return <Insight insight={data.financialInsight} />;
  }

  return <Screen screenError={screenError}>{drawContent()}</Screen>;
}
