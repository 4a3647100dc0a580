/*
 * Builds the context menu of an insight and carries out what is pressed. The status and the
 * presence of a merchant name pick the entries, ENTRIES gives their looks and event names, and run
 * gives their effects. A press goes through one callback, which sends the event first and then
 * runs the effect: a status update, a modal or a push to the transactions.
 */
import { useMemo } from 'react';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { TransactionsScreenRoute } from '@/screens/transactions/routes';
import { AgenticEventNames, AgenticRecommendationAction } from '@common/constants/analytics';
import { FOUND_MONEY_ADVICE as COPY } from '@common/copy/foundMoneyAdvice';
import { InsightStatusEnum } from '@common/generated/graphql';
import { isActive } from '../constants';
import { getSavingsForInsight, type FinancialInsight } from '../insights';
import { InsightNotInterestedScreenRoute, NotionFeedbackScreenRoute } from '../routes';
import { useUpdateInsightStatus } from '../useUpdateInsightStatus';

/**
 * The status and the two savings fields are here because getSavingsForInsight needs them; they
 * aren't sent themselves.
 */
type Tracked = Pick<
  FinancialInsight,
  'id' | 'merchantNameDisplay' | 'suggestedActionType' | 'status' | 'savingsEstimateLow' | 'capturedSavingsLow'
>;

/** What every event about an insight tells. */
export const getTrackingPayload = (insight: Tracked, section?: string) => ({
  recommendationId: insight.id,
  merchant: insight.merchantNameDisplay,
  savingsAmount: Math.round(getSavingsForInsight(insight)),
  recommendationType: insight.suggestedActionType,
  section,
});

interface Options {
  insightId: string;
  status: InsightStatusEnum;
  /** Adds the way to its transactions. */
  merchantName?: string;
  /**
   * Its merchant and savingsAmount also go to the not-interested modal, so that gets the rounded
   * sum: a counted saving of 119.6 arrives as 120.
   */
  trackingPayload: ReturnType<typeof getTrackingPayload>;
  /** In place of the status that the menu would send. */
  onMarkComplete?: () => void;
  onMarkIncomplete?: () => void;
}

type Entry = 'viewTransactions' | 'markComplete' | 'notInterested' | 'markIncomplete' | 'undo' | 'reportBug';

interface EntryLook extends Pick<ContextMenuAction, 'title' | 'icon' | 'style'> {
  /** What its event tells; without one it sends none. */
  action?: string;
}

const ENTRIES: Record<Entry, EntryLook> = {
  viewTransactions: { title: COPY.INSIGHT_MENU_VIEW_TRANSACTIONS, icon: 'credit-card' },
  markComplete: {
    title: COPY.INSIGHT_MENU_MARK_COMPLETE,
    icon: 'check-circle',
    action: AgenticRecommendationAction.MarkComplete,
  },
  notInterested: {
    title: COPY.INSIGHT_MENU_NOT_INTERESTED,
    icon: 'minus-circle',
    action: AgenticRecommendationAction.NotInterested,
  },
  markIncomplete: {
    title: COPY.INSIGHT_MENU_MARK_INCOMPLETE,
    icon: 'x-circle',
    action: AgenticRecommendationAction.MarkIncomplete,
  },
  undo: {
    title: COPY.INSIGHT_MENU_UNDO_NOT_INTERESTED,
    icon: 'rotate-ccw',
    action: AgenticRecommendationAction.UndoNotInterested,
  },
  reportBug: {
    title: COPY.INSIGHT_MENU_REPORT_A_BUG,
    icon: 'alert-triangle',
    style: 'destructive',
    action: AgenticRecommendationAction.ReportBug,
  },
};

function listEntries(status: InsightStatusEnum): Entry[] {
  if (isActive({ status })) return ['markComplete', 'notInterested', 'reportBug'];
  // An insight that isn't active gets one way back: markIncomplete from COMPLETED, undo from
  // whatever other status is left. Both send REOPENED unless onMarkIncomplete takes the place of
  // the first, but they differ in title and event.
  return [status === InsightStatusEnum.COMPLETED ? 'markIncomplete' : 'undo', 'reportBug'];
}

/** What can be done with an insight, in its row and on its screen. The list changes only with its entries. */
export function useInsightMenu({ insightId, status, merchantName, trackingPayload, ...handlers }: Options) {
  const { push, showModal } = useNavigation();
  const update = useUpdateInsightStatus(insightId);
  const { merchant, savingsAmount } = trackingPayload;

  // Rebuilt on each render, so its closures hold the current props. The Record over Entry makes
  // the type checker ask for an effect when an entry is added.
  const run: Record<Entry, () => unknown> = {
    viewTransactions: () => push(TransactionsScreenRoute, { backButton: true, initialSearch: merchantName }),
    markComplete: handlers.onMarkComplete ?? (() => update(InsightStatusEnum.COMPLETED)),
    notInterested: () => showModal(InsightNotInterestedScreenRoute, { insightId, merchant, savingsAmount }),
    markIncomplete: handlers.onMarkIncomplete ?? (() => update(InsightStatusEnum.REOPENED)),
    undo: () => update(InsightStatusEnum.REOPENED),
    reportBug: () => showModal(NotionFeedbackScreenRoute, { title: COPY.INSIGHT_MENU_REPORT_A_BUG }),
  };
  const press = useStableCallback((entry: Entry) => {
    const { action } = ENTRIES[entry];
    // viewTransactions has no action, so it goes straight to the push without an event.
    if (action) track(AgenticEventNames.RecommendationInteracted, { ...trackingPayload, action });
    void run[entry]();
  });

  const hasMerchant = Boolean(merchantName);
  // merchantName counts here just as present or absent, so a change from one name to another
  // doesn't rebuild the list. A new status does, and so does a new identity of press.
  return useMemo(() => {
    const entries = hasMerchant ? ['viewTransactions' as const, ...listEntries(status)] : listEntries(status);
    return entries.map((entry): ContextMenuAction => {
      const { title, icon, style } = ENTRIES[entry];
      return { title, icon, style, onPress: () => press(entry) };
    });
  }, [status, hasMerchant, press]);
}
