/*
 * Shows one event of a goal and lets the user edit or delete it. The screen looks the event up
 * through useGoalEvent and picks one of two bodies: a form that saves as its fields are left, or
 * plain rows for events that cannot be edited. Both share the rows for type and account and the
 * row for deletion. The form needs care with timing, since closing the screen also submits it: a
 * deleted event must not be saved again, and an answer must not overwrite newer typing.
 */
import { isEmptyObject } from 'es-toolkit';
import { useRef } from 'react';
import { View } from 'react-native';
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { Field } from '@/components/forms/Field';
import { Form, type FormHandle } from '@/components/forms/Form';
import { getChanges } from '@/components/forms/getChanges';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { ToggleFieldWithText } from '@/components/forms/ToggleFieldWithText';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrencyWithPlusForIncome } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteBlur } from '@/navigation/useOnRouteFocus';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';
import { UPDATE_SAVINGS_GOAL_EVENT_MUTATION } from '../shared/documents';
import { GoalImage } from '../shared/GoalImage';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { getTodayISODate, isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { getGoalEventLabel } from '@common/lib/savingsGoals/events';
import { isAdjustmentEventType } from '@common/rules/savingsGoals';
import { GoalEventDeleteConfirmationScreenRoute } from '../routes';
import { isLeftBehind, type FullGoalEvent } from './eventContent';
import { useGoalEvent } from './useGoalEvent';

/**
 * A quarter turn counter-clockwise for the chevron of the account's row, which opens another
 * screen.
 */
const LEADS_ON = { transform: [{ rotate: '-90deg' }] };

/**
 * The amount is passed apart from the event, because the list may have summed several adjustments
 * into one.
 */
function EventHeader({ goal, amount }: { goal: GoalSummaryFieldsFragment; amount: number }) {
  return (
    <View className="flex-row items-center gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <GoalImage {...goal} size="medium" showGradient={false} className="size-12 rounded-sm bg-background-secondary" />
      <View className="flex-1">
        <QelText size="lg" numberOfLines={1}>
          {goal.name}
        </QelText>
        <QelText size="sm" weight="medium" color={amount > 0 ? 'success' : 'primary'} className="tabular-nums">
          {formatCurrencyWithPlusForIncome(amount)}
        </QelText>
      </View>
    </View>
  );
}

/**
 * An account that still exists is a button to its own screen. A deleted one keeps its name as
 * plain text, as there is nothing to open, and an event without an account has no such row.
 */
function TypeAndAccount({ event }: { event: FullGoalEvent }) {
  const { push } = useNavigation();
  const { account } = event;
  return (
    <>
      <InputRow.Text title="Type" value={getGoalEventLabel(event)} disabled showDivider />
      {account?.deletedAt && <InputRow.Text title="From" value={account.displayName} disabled showDivider />}
      {account && !account.deletedAt && (
        <InputRow.Button
          title="From"
          value={account.displayName}
          icon={<AccountLogo account={account} />}
          primitiveValueProps={{ lines: 1 }}
          chevronStyle={LEADS_ON}
          showDivider
          onPress={() => push(AccountDetailScreenRoute, { accountId: account.id })}
        />
      )}
    </>
  );
}

function DeleteEventRow({ event, onDelete }: { event: FullGoalEvent; onDelete: () => void }) {
  const { showModal } = useNavigation();
  // The event itself says whether it can be deleted, for the form and the read-only rows alike.
  if (!event.canDelete) return null;
  return (
    <DeleteRow
      title="Delete goal allocation"
      onPress={() => showModal(GoalEventDeleteConfirmationScreenRoute, { eventId: event.id, onDelete })}
    />
  );
}

/** Saves each field as it is left. */
function EventForm({ event }: { event: FullGoalEvent }) {
  const { dismissModal } = useNavigation();
  const updateEvent = useWrite(UPDATE_SAVINGS_GOAL_EVENT_MUTATION);
  const form = useRef<FormHandle<typeof initialValues>>(null);
  // A ref and not state, because save must see the new value at once, even from a callback made in
  // an earlier render.
  const isDeleted = useRef(false);

  // Missing notes become an empty string, so the field holds text from the start and untouched
  // notes do not count as a change.
  const initialValues = { date: event.date, notes: event.notes ?? '', includeInBudget: event.includeInBudget };
  // Leaving the screen with the cursor still in a field would otherwise lose what was typed there.
  useOnRouteBlur(() => form.current?.submit());

  // Compares the values with those the form was opened with and sends just the difference. Notes
  // changed from "From the yard sale" to "A present" give an input with the event's id, the new
  // notes, and the old ones as previousNotes.
  async function save(values: typeof initialValues, opened: typeof initialValues) {
    const changes = getChanges(values, opened);
    // Fields submit whenever they are left, so many calls carry no change and end here.
    if (isDeleted.current || isEmptyObject(changes)) return;
    // The earlier notes go along even if just the date has changed.
    const input = { eventId: event.id, ...changes, previousNotes: opened.notes };
    const { goalEvent } = await updateEvent({ input }).catch(alertUnlessRefused);
    // Somebody else may have written there too. What is being typed stays.
    const notes = goalEvent?.notes ?? '';
    // The answer's notes go into the field if it still holds what was sent. If the user has typed
    // on from "A present" to "A present for Robin" meanwhile, the two differ and the field is left
    // alone. Once the form is gone its ref is null, the comparison fails and nothing is written.
    if (form.current?.values.notes === values.notes) void form.current.setFieldValue('notes', notes);
  }

  function handleDeleted() {
    // The mark must be set before the screen is dismissed, because closing it takes the focus from
    // the field and the route, and both submit the form.
    isDeleted.current = true;
    dismissModal();
  }

  return (
    <Form
      ref={form}
      initialValues={initialValues}
      submitOnBlur
      shouldFocusNextFieldOnBlur={false}
      enableViewWrapper={false}
      onSubmit={save}
    >
      <RowGroup>
        <TypeAndAccount event={event} />
        <Field.Date name="date" label="Date" maxDate={getTodayISODate()} />
      </RowGroup>
      <RowGroup>
        <Field.Text
          name="notes"
          label="Notes"
          placeholder="Add notes..."
          multiline
          labelOnTop
          minHeight={0}
          accessoryView={<KeyboardAccessoryView />}
        />
      </RowGroup>
      <RowGroup>
        <ToggleFieldWithText
          name="includeInBudget"
          label={SAVINGS_GOALS.INCLUDE_IN_BUDGET.TITLE}
          subtext={SAVINGS_GOALS.INCLUDE_IN_BUDGET.SUBTITLE}
          subtextMaxWidth={290}
          hideBottomBorder
        />
      </RowGroup>
      <DeleteEventRow event={event} onDelete={handleDeleted} />
    </Form>
  );
}

/** An adjustment follows its account, and what a deleted transaction left behind stays as it was: nothing to edit. */
function ReadOnlyEvent({ event }: { event: FullGoalEvent }) {
  // With no form there is nothing to save on closing, so a deletion can dismiss the screen
  // directly.
  const { dismissModal } = useNavigation();
  const { merchantName } = event;
  return (
    <>
      <RowGroup>
        {!!merchantName && <InputRow.Text title="Merchant" value={merchantName} disabled showDivider />}
        <TypeAndAccount event={event} />
        <InputRow.Text title="Date" disabled value={isoDateToAbbreviatedMonthDayAndYear(event.date)} showDivider />
      </RowGroup>
      <DeleteEventRow event={event} onDelete={dismissModal} />
    </>
  );
}

interface Props {
  goalId: string;
  eventId: string;
  /** Of several adjustments that the list shows as one. */
  overrideAmount?: number;
}

/** One movement of a goal's money. */
export function GoalEventDetailsScreen({ goalId, eventId, overrideAmount }: Props) {
  // The bar with the close button appears if the modal can be closed from here.
  const { canCloseModal } = useNavigation();
  const { goal, event, isLoading, error, refetch } = useGoalEvent(goalId, eventId);
  const { screenError } = useScreenRetry({ error, retryFn: refetch, description: ERROR_MESSAGES.GOAL_DETAIL });

  function renderContent() {
    // Loading is checked first, or the screen would say that the event no longer exists while it
    // is still being fetched.
    if (isLoading) return <LoadingArea />;
    if (!goal || !event) return <Empty icon="arrow-left-right" title="This allocation no longer exists" />;
    // The override wins even when it is 0, since just null and undefined fall back to the event's
    // amount. The form is keyed by the event's id, so another event gets a fresh form with its own
    // starting values and an unset deletion mark.
    return (
      <PageBody>
        <EventHeader goal={goal} amount={overrideAmount ?? event.amount} />
        {isAdjustmentEventType(event.type) || isLeftBehind(event) ? (
          <ReadOnlyEvent event={event} />
        ) : (
          <EventForm key={event.id} event={event} />
        )}
      </PageBody>
    );
  }

  return (
    <Screen screenError={screenError}>
      {canCloseModal() && <CloseBar />}
      {renderContent()}
    </Screen>
  );
}
