/*
 * Holds the edits to the mobile dashboard's widgets until they are saved. The rows shown are
 * computed on each render by laying the draft over the saved config, so a newer config comes
 * through without losing the edits. Each edit replaces the draft, and saving checks the rows,
 * reports the changes and writes them.
 */
import { useState } from 'react';
import { track } from '@/lib/analytics/analytics';
import { ValidationError } from '@/lib/errors/errors';
import { DashboardEventNames } from '@common/constants/analytics';
import { DASHBOARD_AT_LEAST_ONE_WIDGET_ERROR } from '@common/copy/dashboard';
import { useCardAvailability } from '../useCardAvailability';
import { useDashboardConfig } from '../useDashboardConfig';
import { hasCard, type CardName } from '../widgets';
import { applyDraft, applyWidgetRows, getWidgetRows, type WidgetDraft, type WidgetRow } from './widgetRows';

function trackChanges(before: readonly WidgetRow[], after: readonly WidgetRow[]) {
  for (const { widgetName, enabled } of after) {
    // Only a changed switch is reported. A row that was merely moved has the same enabled value
    // and is passed over.
    if (enabled === before.find((row) => row.widgetName === widgetName)?.enabled) continue;
    track(enabled ? DashboardEventNames.WidgetAdded : DashboardEventNames.WidgetRemoved, { type: widgetName });
  }
}

/** The widgets as they are being edited, laid over what another member may have saved meanwhile. */
export function useWidgetRows() {
  const [config, updateConfig, status] = useDashboardConfig('mobile');
  const isAvailable = useCardAvailability();
  const isListed = (name: string): name is CardName => hasCard(name) && isAvailable(name);
  const saved = getWidgetRows(config, isListed);
  const [draft, setDraft] = useState<WidgetDraft>();
  const rows = draft ? applyDraft(saved, draft) : saved;

  // Stores the rows together with the saved ones they were based on, since applyDraft tells a
  // person's own changes by comparing the two.
  const setRows = (edited: WidgetRow[]) => setDraft({ from: saved, rows: edited });

  const toggle = ({ widgetName }: WidgetRow) =>
    setRows(rows.map((row) => (row.widgetName === widgetName ? { ...row, enabled: !row.enabled } : row)));

  async function save() {
    // Throws before anything is tracked or written. Only listed rows count, so an enabled widget
    // without a card doesn't satisfy it.
    if (!rows.some(({ enabled }) => enabled)) {
      throw new ValidationError({ errorMessage: DASHBOARD_AT_LEAST_ONE_WIDGET_ERROR });
    }
    trackChanges(saved, rows);
    // Works on the config handed to the callback and not on the one from this render, so widgets
    // without a row keep their place and settings.
    await updateConfig((current) => applyWidgetRows(current, rows));
  }

  return { ...status, rows, setRows, toggle, save };
}
