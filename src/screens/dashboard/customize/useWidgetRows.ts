import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import { track } from '@/lib/analytics/analytics';
import { ValidationError } from '@/lib/errors/errors';
import { DashboardEventNames } from '@common/constants/analytics';
import { DASHBOARD_AT_LEAST_ONE_WIDGET_ERROR } from '@common/copy/dashboard';
import { useCardAvailability } from '../useCardAvailability';
import { useDashboardConfig } from '../useDashboardConfig';
import { hasCard, type CardName } from '../widgets';
import { applyWidgetRows, getWidgetRows, type WidgetRow } from './widgetRows';

function trackChanges(before: readonly WidgetRow[], after: readonly WidgetRow[]) {
  for (const { widgetName, enabled } of after) {
    if (enabled === before.find((row) => row.widgetName === widgetName)?.enabled) continue;
    track(enabled ? DashboardEventNames.WidgetAdded : DashboardEventNames.WidgetRemoved, { type: widgetName });
  }
}

/** The widgets as they are being edited. They start over when the saved ones change. */
export function useWidgetRows() {
  const [config, updateConfig, status] = useDashboardConfig('mobile');
  const isAvailable = useCardAvailability();
  const isListed = (name: string): name is CardName => hasCard(name) && isAvailable(name);
  const saved = getWidgetRows(config, isListed);
  const [draft, setDraft] = useState<{ from: WidgetRow[]; rows: WidgetRow[] }>();
  const rows = draft && isEqual(draft.from, saved) ? draft.rows : saved;

  const setRows = (edited: WidgetRow[]) => setDraft({ from: saved, rows: edited });

  const toggle = ({ widgetName }: WidgetRow) =>
    setRows(rows.map((row) => (row.widgetName === widgetName ? { ...row, enabled: !row.enabled } : row)));

  async function save() {
    if (!rows.some(({ enabled }) => enabled)) {
      throw new ValidationError({ errorMessage: DASHBOARD_AT_LEAST_ONE_WIDGET_ERROR });
    }
    trackChanges(saved, rows);
    await updateConfig((current) => applyWidgetRows(current, rows));
  }

  return { ...status, rows, setRows, toggle, save };
}
