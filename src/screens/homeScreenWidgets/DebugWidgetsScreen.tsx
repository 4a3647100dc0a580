/*
 * Lists the stored settings of widgets with buttons to configure or delete them, and draws a
 * preview of the budget, transactions and investments widgets below. `readStored` fills the list:
 * it runs when the route gets focus, after a delete, and when a preview reports back. That last
 * call is needed because a preview may store settings of its own, which then belong in the list.
 */
import { useState, type PropsWithChildren } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { CloseBar } from '@/components/pages/CloseBar';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { isAndroid } from '@/platform/device';
import { BudgetDebugWidget, BudgetSmallDebugWidget } from './budget/BudgetDebugWidget';
import { InvestmentsDebugWidget } from './investments/InvestmentsDebugWidget';
import { DEBUG_WIDGET_WIDTH } from './previewSizes';
import { WidgetConfigurationScreenRoute } from './routes';
import { TransactionsDebugWidget } from './transactions/TransactionsDebugWidget';
import type { WidgetSettings } from './types';
import { deleteWidgetSettings, getAllWidgetSettings, isPreviewId, isWidgetSettings } from './widgetSettings';

/**
 * For id 12, name Budget and category Food this gives '12 - Budget, Food'; without a category it
 * stops at '12 - Budget'.
 */
const describeWidget = (settings: WidgetSettings) => {
  const name = `${settings.widgetId} - ${settings.widgetName}`;
  // The kind is checked first, because that narrows the settings to those with a `categoryName`. A
  // missing or empty one makes `hasLine` falsy.
  const hasLine = isWidgetSettings(settings, ['Budget', 'BudgetSmall']) && settings.categoryName;
  return hasLine ? `${name}, ${settings.categoryName}` : name;
};

function Section({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <QelView className="gap-sm">
      <QelText role="heading" aria-level={2} size="xl" weight="medium">
        {title}
      </QelText>
      {children}
    </QelView>
  );
}

/**
 * One row of the list. Both buttons repeat the row's label in their `aria-label`, since a screen
 * reader would otherwise read the same 'Configure' and 'Delete' in each row. Previews get no
 * delete button: their settings are created again when they load.
 */
function StoredWidget({ settings, onDelete }: { settings: WidgetSettings; onDelete: () => void }) {
  // The modal gets the name along with the id, because the name decides which form it shows.
  const { showModal } = useNavigation();
  const { widgetId, widgetName } = settings;
  const label = describeWidget(settings);
  return (
    <QelView className="flex-row items-center gap-xs">
      <QelText size="sm" className="flex-1">
        {label}
      </QelText>
      <QelButton
        size="sm"
        aria-label={`Configure ${label}`}
        onPress={() => showModal(WidgetConfigurationScreenRoute, { widgetId, widgetName })}
      >
        Configure
      </QelButton>
      {!isPreviewId(widgetId) && (
        <QelButton size="sm" variant="danger" aria-label={`Delete ${label}`} onPress={onDelete}>
          Delete
        </QelButton>
      )}
    </QelView>
  );
}

/** The stored settings of the home-screen widgets, and each kind with the household's own figures. */
export function DebugWidgetsScreen() {
  const { canCloseModal } = useNavigation();
  // Stays undefined until the first read is done. That differs from an empty list, so the text
  // about no widgets does not show while the settings are still being read.
  const [stored, setStored] = useState<WidgetSettings[]>();
  // The previews call it, and would load anew for another function.
  const readStored = useStableCallback(async () => setStored(Object.values(await getAllWidgetSettings())));
  // Focus and not just mounting, because the configuration modal can change a stored choice while
  // this screen lies beneath it.
  useOnRouteFocus(readStored);

  // The read has to wait for the delete, or it could bring the removed row back. `stored` is not
  // edited by hand, so the list shows what is really stored.
  async function remove(widgetId: string) {
    await deleteWidgetSettings(widgetId);
    await readStored();
  }

  // The object is new on each render, but it is spread into the previews, so what they receive is
  // the same stable function.
  const previews = { onWidgetSettingsUpdate: readStored };
  return (
    <Screen>
      {canCloseModal() && <CloseBar title="Preview Widgets" />}
      <ScrollView className="flex-1">
        <QelView className="gap-xl self-center py-default" style={{ width: DEBUG_WIDGET_WIDTH }}>
          {!isAndroid && (
            <QelText size="sm" color="secondary">
              These are previews of the Android widgets.
            </QelText>
          )}
          <Section title="Current widget data">
            {stored?.length === 0 && <QelText>No Widgets on the home screen.</QelText>}
            {stored?.map((settings) => (
              <StoredWidget
                key={settings.widgetId}
                settings={settings}
                onDelete={() => void remove(settings.widgetId)}
              />
            ))}
          </Section>
          <Section title="Budget">
            <BudgetDebugWidget {...previews} />
            <BudgetSmallDebugWidget {...previews} />
          </Section>
          <Section title="Transactions">
            <TransactionsDebugWidget {...previews} />
          </Section>
          <Section title="Investments">
            <InvestmentsDebugWidget {...previews} />
          </Section>
        </QelView>
      </ScrollView>
    </Screen>
  );
}
