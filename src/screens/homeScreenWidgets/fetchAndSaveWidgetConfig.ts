/*
 * Compares the iOS widgets now installed with the list saved in the store, tracks what was added
 * or removed, and saves the new list as the base for the next check.
 */
import { differenceWith, uniqWith } from 'es-toolkit';
import { WidgetEventNames } from '@common/constants/analytics';
import { track } from '@/lib/analytics/analytics';
import { WidgetConfig, type InstalledWidgetConfiguration } from '@/platform/widgetConfig';
import type { AppThunk } from '@/state/types';
import { getWidgetConfig } from '@/state/widgets/selectors';
import { setWidgetConfig } from '@/state/widgets/slice';

type Configuration = InstalledWidgetConfiguration;

const isSameKind = (first: Configuration, second: Configuration) =>
  first.kind === second.kind && first.family === second.family;

/**
 * Keeps the first of each kind and family, so two new medium budget widgets make one event, with
 * the first one's id.
 */
const findNew = (list: Configuration[], known: Configuration[]) =>
  uniqWith(differenceWith(list, known, isSameKind), isSameKind);

const trackAll = (event: string, configurations: Configuration[]) =>
  configurations.forEach(({ kind, family, id }) => track(event, { name: kind, size: family, id }));

/** Reports which iOS widgets have come and gone since the last check. */
export const fetchAndSaveWidgetConfig = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const known = getWidgetConfig(getState());
  const current = await WidgetConfig?.getCurrentConfigurations().catch(() => null);
  // A failed read must not pass for an empty list, which would report each known widget as
  // removed.
  if (!current) return;
  trackAll(WidgetEventNames.IosWidgetAdded, findNew(current, known));
  trackAll(WidgetEventNames.IosWidgetRemoved, findNew(known, current));
  dispatch(setWidgetConfig(current));
};
