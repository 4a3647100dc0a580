/*
 * Shows the configuration form that fits a widget's name and hands it the widget's id. Drawing and
 * checking are separate: the render leaves the form out when the id is missing or the name is
 * unknown, and an effect then shows an error and goes back.
 */
import { useEffect, useEffectEvent } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetWidgetConfiguration } from './budget/BudgetWidgetConfiguration';
import { InvestmentsWidgetConfiguration } from './investments/InvestmentsWidgetConfiguration';
import { TransactionsWidgetConfiguration } from './transactions/TransactionsWidgetConfiguration';
import { captureWidgetConfigError } from './widgetErrors';
import { isValidWidgetName, isWidgetName, WIDGET_NAMES, type WidgetName } from './widgetNames';

/**
 * Both are plain optional strings, since a link may leave them out or give a name that no widget
 * has.
 */
type Props = { widgetId?: string; widgetName?: string };

function renderWidgetConfiguration(widgetName: WidgetName, widgetId: string) {
  const props = { widgetId, widgetName };
  // Both budget sizes share one form, which still gets the name and so can tell them apart.
  switch (widgetName) {
    case 'Budget':
    case 'BudgetSmall':
      return <BudgetWidgetConfiguration {...props} />;
    case 'Transactions':
      return <TransactionsWidgetConfiguration {...props} />;
    case 'Investments':
      return <InvestmentsWidgetConfiguration {...props} />;
    case 'ScanReceipt':
      // Has no form of its own, so only the screen around it is drawn.
      return null;
  }
}

/** What a widget's gear opens, with the id and the name that a link gives. */
export function WidgetConfigurationScreen({ widgetId = '', widgetName = '' }: Props) {
  const { goBack, canCloseModal } = useNavigation();
  const toast = useToast(QelToast);

  const leaveIfUnknown = useEffectEvent(() => {
    // A missing id or name is reported here and then falls through to the message below. A valid
    // name returns early, and an unknown one reaches the message without a report from this
    // function.
    if (!widgetId || !widgetName) {
      captureWidgetConfigError({ widgetId, widgetName, context: 'WidgetConfigurationScreen' });
    } else if (isValidWidgetName(widgetName)) {
      return;
    }
    toast.open({ title: 'Error', description: 'An error occurred while trying to update the widget.' });
    goBack();
  });
  // Checks again when the same screen is given another id or name. The effect event reads the
  // current values and needs no place among the dependencies.
  useEffect(() => leaveIfUnknown(), [widgetId, widgetName]);

  return (
    <Screen>
      {canCloseModal() && <CloseBar title="Widget Settings" />}
      {!!widgetId && isWidgetName(widgetName, WIDGET_NAMES) && renderWidgetConfiguration(widgetName, widgetId)}
    </Screen>
  );
}
