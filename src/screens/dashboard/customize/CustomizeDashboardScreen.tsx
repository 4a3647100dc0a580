/*
 * Lets a member switch dashboard cards on and off and drag them into order, then saves the result
 * with "Apply". The rows and their edits live in useWidgetRows: a press goes to its toggle, a
 * finished drag hands the whole new order to setRows, and "Apply" calls save. Rows and button
 * appear only once the saved config has been read; until then there is a loading area or an error
 * with a retry. The review button's row stands apart and goes straight to the store.
 */
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FormHold } from '@/components/forms/FormHold';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { ValidationError } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch, useSelector } from '@/state/hooks';
import { getReviewTransactionsDashboardButtonEnabled } from '@/state/persistentUi/selectors';
import { setReviewTransactionsDashboardButtonEnabled } from '@/state/persistentUi/slice';
import { DASHBOARD_WIDGET_LONG_NAMES } from '@common/copy/dashboard';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { DraggableToggleRow } from './DraggableToggleRow';
import { useWidgetRows } from './useWidgetRows';

/** A setting of this device: it takes effect at once, and "Cancel" doesn't undo it. */
function ReviewButtonRow() {
  const dispatch = useDispatch();
  // The checkbox shows the store's value directly, so a press is visible as soon as the store has
  // changed. The row gets no onDrag and therefore has no handle.
  const isEnabled = useSelector(getReviewTransactionsDashboardButtonEnabled);
  return (
    <DraggableToggleRow
      isChecked={isEnabled}
      onPress={() => dispatch(setReviewTransactionsDashboardButtonEnabled(!isEnabled))}
    >
      Review transactions
    </DraggableToggleRow>
  );
}

export function CustomizeDashboardScreen() {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  // An edit changes only the draft inside this hook, so "Cancel" needs no undo: closing the screen
  // is enough to drop it.
  const { rows, setRows, toggle, save, isRead, error, refetch } = useWidgetRows();

  // While this runs, isSaving blocks the button and holds the form, because an edit made after the
  // rows were handed over would miss the save.
  const [isSaving, apply] = useLoading(async () => {
    try {
      await save();
      // Reached only when the save has succeeded. After a failure the screen stays open with the
      // edits still in place.
      dismissModal();
    } catch (failure) {
      // Having no enabled card raises a ValidationError, whose own message becomes the title.
      // Other failures get the general one.
      alertFailedWrite(failure, {
        title: failure instanceof ValidationError ? failure.data.errorMessage : GENERAL_ERROR_MESSAGE,
      });
    }
  });

  // Rows made from this device's last copy could overwrite what another member has arranged since.
  const waiting = error ? <InlineError onRetry={refetch} /> : <LoadingArea className="py-4xl" />;

  // Shown in the header only when isRead is true, so rows that aren't yet confirmed can't be
  // saved.
  const applyButton = (
    <QelButton variant="primary" isLoading={isSaving} disabled={isSaving} onPress={() => void apply()}>
      Apply
    </QelButton>
  );

  // The list's data holds the widget rows alone. The review button is its header, so it can't be
  // dragged and never reaches save.
  return (
    <SlideOverModal
      title="Customize Dashboard"
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" onPress={dismissModal}>
          Cancel
        </QelButton>
      }
      headerRight={isRead && applyButton}
    >
      {isRead ? (
        <FormHold value={isSaving}>
          <DraggableList
            data={rows}
            keyExtractor={({ widgetName }) => widgetName}
            onDragEnd={({ data }) => setRows(data)}
            contentContainerStyle={{ paddingBottom: bottom }}
            ListHeaderComponent={<ReviewButtonRow />}
            ListFooterComponent={
              <QelText size="sm" color="secondary" className="bg-background-page px-lg pb-2xl pt-sm">
                Hold a row and drag it to change the order. Everyone in your household sees the same cards.
              </QelText>
            }
            renderItem={({ item, drag, isActive }) => (
              <DraggableToggleRow
                isChecked={item.enabled}
                isDragging={isActive}
                onDrag={drag}
                onPress={() => toggle(item)}
              >
                {DASHBOARD_WIDGET_LONG_NAMES[item.widgetName]}
              </DraggableToggleRow>
            )}
          />
        </FormHold>
      ) : (
        waiting
      )}
    </SlideOverModal>
  );
}
