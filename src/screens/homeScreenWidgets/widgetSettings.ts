import { isEqual, isPlainObject, omit } from 'es-toolkit';
import { storage } from '@/platform/storage';
import type { WidgetSettings } from './types';
import {
  captureWidgetConfigError,
  captureWidgetSettingsNotFoundError,
  captureWidgetSettingsStorageError,
} from './widgetErrors';
import { trackWidgetSettingsUpdated } from './widgetEvents';
import type { WidgetName } from './widgetNames';

const STORAGE_KEY = 'android_widget_settings';

/** What every record holds; the rest is what a person chose. */
const widgetMetadataKeysToExclude = ['widgetId', 'widgetName', 'height', 'width', 'createdAt', 'updatedAt'] as const;

type SettingsMap = Record<string, WidgetSettings>;
type Identity = Pick<WidgetSettings, 'widgetId' | 'widgetName'>;
type Change = Partial<Omit<WidgetSettings, keyof Identity>>;

/** Records of the previews on the widgets screen, which stand on no home screen. */
export const isPreviewId = (widgetId: string) => widgetId.toLowerCase().startsWith('debug');

export const isWidgetSettings = ({ widgetName }: WidgetSettings, names: WidgetName | readonly WidgetName[]) =>
  [names].flat().includes(widgetName);

// All records share one text. Each change reads it and writes it whole, so they take turns.
let lastTurn: Promise<unknown> = Promise.resolve();

function takeTurn<Result>(task: () => Promise<Result>): Promise<Result> {
  const turn = lastTurn.then(task);
  lastTurn = turn.catch(() => {});
  return turn;
}

const isRecord = (value: unknown): value is WidgetSettings =>
  isPlainObject(value) && typeof value.widgetName === 'string';

/** Rejects when the device can't read; a text that is damaged beyond use is reported, and counts as empty. */
async function readMap(context: string): Promise<SettingsMap> {
  const text = await storage.getItem(STORAGE_KEY);
  if (text === null) return {};
  try {
    const map: unknown = JSON.parse(text);
    if (!isPlainObject(map)) throw new TypeError('The widget settings are no record');
    return Object.fromEntries(
      Object.entries(map).filter((entry): entry is [string, WidgetSettings] => isRecord(entry[1])),
    );
  } catch (cause) {
    captureWidgetConfigError({ widgetId: '', widgetName: '', context, options: { cause } });
    return {};
  }
}

const writeMap = (map: SettingsMap) => storage.setItem(STORAGE_KEY, JSON.stringify(map));

function findRecord(map: SettingsMap, { widgetId, widgetName }: Identity) {
  const record = Object.hasOwn(map, widgetId) ? map[widgetId] : undefined;
  return record?.widgetName === widgetName ? record : undefined;
}

/** The records by widget id. Empty when they can't be read, which is reported. */
export async function getAllWidgetSettings(includePreviews = true): Promise<SettingsMap> {
  const context = 'getAllWidgetSettings';
  try {
    const map = await takeTurn(() => readMap(context));
    return includePreviews ? map : omit(map, Object.keys(map).filter(isPreviewId));
  } catch (cause) {
    captureWidgetConfigError({ widgetId: '', widgetName: '', context, options: { cause } });
    return {};
  }
}

export async function getWidgetSettings(widgetId: string, widgetName: WidgetName): Promise<WidgetSettings | null> {
  return findRecord(await getAllWidgetSettings(), { widgetId, widgetName }) ?? null;
}

/** The widget's record, made when it has none or that of another kind; null when the device can't store it. */
export async function getOrCreateWidgetSettings(
  widgetId: string,
  widgetName: WidgetName,
  initialFields: Omit<WidgetSettings, keyof Identity | 'createdAt' | 'updatedAt'>,
): Promise<WidgetSettings | null> {
  const context = 'getOrCreateWidgetSettings';
  try {
    return await takeTurn(async () => {
      const map = await readMap(context);
      const existing = findRecord(map, { widgetId, widgetName });
      if (existing) return existing;
      const now = new Date().toISOString();
      const record = { widgetId, widgetName, createdAt: now, updatedAt: now, ...initialFields };
      await writeMap({ ...map, [widgetId]: record });
      return record;
    });
  } catch (cause) {
    captureWidgetSettingsStorageError({ widgetId, widgetName, context, options: { cause } });
    return null;
  }
}

const getChoices = (settings: WidgetSettings) => omit(settings, widgetMetadataKeysToExclude);

/**
 * Merges a change into the widget's record, and tells whether it was written. A function gets the record as it is by
 * then, for a change that depends on it.
 */
export async function updateWidgetSettings(
  widgetId: string,
  widgetName: WidgetName,
  change: Change | ((stored: WidgetSettings) => Change),
): Promise<boolean> {
  const context = 'updateWidgetSettings';
  try {
    return await takeTurn(async () => {
      const map = await readMap(context);
      const before = findRecord(map, { widgetId, widgetName });
      if (!before) {
        captureWidgetSettingsNotFoundError({ widgetId, widgetName, context });
        return false;
      }
      const changes = typeof change === 'function' ? change(before) : change;
      const after = { ...before, ...changes, updatedAt: new Date().toISOString() };
      await writeMap({ ...map, [widgetId]: after });

      const [previousWidgetSettings, newWidgetSettings] = [getChoices(before), getChoices(after)];
      if (!isEqual(previousWidgetSettings, newWidgetSettings)) {
        trackWidgetSettingsUpdated({ widgetId, widgetName, previousWidgetSettings, newWidgetSettings });
      }
      return true;
    });
  } catch (cause) {
    captureWidgetSettingsStorageError({ widgetId, widgetName, context, options: { cause } });
    return false;
  }
}

export async function deleteWidgetSettings(widgetId: string): Promise<void> {
  const context = 'deleteWidgetSettings';
  try {
    await takeTurn(async () => writeMap(omit(await readMap(context), [widgetId])));
  } catch (cause) {
    captureWidgetConfigError({ widgetId, widgetName: '', context, options: { cause } });
  }
}
