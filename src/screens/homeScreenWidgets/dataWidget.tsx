/*
 * Builds a complete widget out of a definition that only says how to fetch, draw and link its
 * data. Placing, updating and resizing all end in `drawStored`, which has `load` fetch the data
 * for the stored choice, write back the size and what was learnt, and then draws the result. Taps
 * and removals go through `findSettings` instead and do nothing without a matching record. The
 * settings in storage are the state that these events share, and they can change while a fetch is
 * running. Failures to fetch or draw are reported and end in the error data.
 */
import type { ReactElement } from 'react';
import { addBreadcrumb } from '@/lib/errors/errorService';
import { checkWidget } from '@/platform/homeScreenWidgets';
import { COMMON_WIDGET_CLICK_ACTIONS } from './clickActions';
import { EmptyWidget } from './kit/EmptyWidget';
import type { WidgetChoices, WidgetInfo, WidgetKind, WidgetSettings, WidgetTaskEvent } from './types';
import {
  captureWidgetApiError,
  captureWidgetSettingsMismatchError,
  captureWidgetSettingsNotFoundError,
  captureWidgetUnhandledClickActionError,
} from './widgetErrors';
import { trackWidgetAdded, trackWidgetPress, trackWidgetRemoved } from './widgetEvents';
import { createWidgetConfigDeepLink, createWidgetDeepLink, openQuorvanApp, widgetOpenUrl } from './widgetLinks';
import { isValidWidgetName, isWidgetName, type WidgetName } from './widgetNames';
import {
  deleteWidgetSettings,
  getOrCreateWidgetSettings,
  getWidgetSettings,
  isWidgetSettings,
  updateWidgetSettings,
} from './widgetSettings';

type Size = Pick<WidgetInfo, 'width' | 'height'>;
type Click = Pick<WidgetTaskEvent, 'clickActionData'> & { clickAction: string; settings: WidgetSettings };

type DrawProps<Data> = Size & { widgetName: string; data: Data; settings: WidgetChoices; isLoading: boolean };

/** What sets one widget with data apart from the others. */
type DataWidgetDefinition<Data> = {
  /** As error reports name it. */
  kind: 'Budget' | 'Transactions' | 'Investments';
  /**
   * A widget whose name isn't listed here is drawn as an EmptyWidget.
   */
  names: readonly WidgetName[];
  /** The setting that a person chooses. */
  choice: keyof WidgetChoices;
  /**
   * Goes into a new widget's record, and stands in for the settings in the loading state.
   */
  initialSettings: WidgetChoices;
  /** What `fetchData` gives when there is no data. The first is for failures. */
  placeholderData: readonly [Data, ...Data[]];
  /**
   * A rejection is reported and replaced by the first of `placeholderData`.
   */
  fetchData: (settings: WidgetChoices) => Promise<Data>;
  /** What a draw has found out, to be stored. */
  learn?: (data: Data) => WidgetChoices;
  draw: (props: DrawProps<Data>) => ReactElement;
  drawsLoadingOnResize?: boolean;
  /** The path that one of the widget's own click actions opens, if it has all it needs. */
  getLink: (click: Click) => string | undefined;
};

export type DataWidget = WidgetKind & {
  choice: keyof WidgetChoices;
  /** The widget with its newest data, and as the given kind of it. */
  drawStored: (settings: WidgetSettings, size: Size, widgetName?: WidgetName) => Promise<ReactElement>;
  /**
   * Needs neither a record nor a fetch, so it can be shown at once.
   */
  drawLoading: (widgetName: string, size: Size) => ReactElement;
};

/** The life of a widget that shows data: placed, redrawn, resized, tapped and removed. */
export function defineDataWidget<Data>({
  kind,
  names,
  choice,
  initialSettings,
  placeholderData,
  fetchData,
  learn,
  draw,
  drawsLoadingOnResize = false,
  getLink,
}: DataWidgetDefinition<Data>): DataWidget {
  const [errorData] = placeholderData;

  function reportFailure({ widgetId, widgetName }: Pick<WidgetSettings, 'widgetId' | 'widgetName'>, cause: unknown) {
    captureWidgetApiError({ widgetId, widgetName, context: `render${kind}Widget`, options: { cause } });
  }

  /** The data for the choice that is stored by the time the answer is there. */
  async function load(settings: WidgetSettings, { width, height }: Size) {
    const data = await fetchData(settings).catch((cause: unknown) => {
      reportFailure(settings, cause);
      return errorData;
    });
    // Placeholders are recognised by identity, so `fetchData` has to return the very objects
    // listed. Nothing is learnt from them, which keeps a failure from overwriting the stored
    // choice.
    const learnt = placeholderData.includes(data) ? {} : learn?.(data);
    let stored = settings;
    await updateWidgetSettings(settings.widgetId, settings.widgetName, (current) => {
      // Keeps the record as it was before this write, for the comparison below.
      stored = current;
      // The size is always stored, but what was learnt only if the choice is still the one that
      // was fetched. If a person went from Rent to Garden meanwhile, the answer for Rent must not
      // undo that.
      return { width, height, ...(current[choice] === settings[choice] && learnt) };
    });
    // Someone chose anew while the answer was on its way. Another draw that has learnt the same isn't someone.
    if (stored[choice] !== settings[choice] && stored[choice] !== learnt?.[choice])
      return load(stored, { width, height });
    // When two draws start without a choice and the first stores Rent, the second finds Rent
    // stored, has learnt the same and ends here instead of fetching again.
    return { data, settings };
  }

  // `widgetName` only changes how the widget is drawn; the record is still updated under its own
  // name.
  async function drawStored(settings: WidgetSettings, { width, height }: Size, widgetName = settings.widgetName) {
    const props = { ...(await load(settings, { width, height })), widgetName, width, height, isLoading: false };
    try {
      const tree = draw(props);
      // Checked inside the `try`, so that a tree that fails the check is replaced just like a
      // `draw` that throws.
      checkWidget(tree);
      return tree;
    } catch (cause) {
      reportFailure(settings, cause);
      // Keeps the size and the name, so the same layout appears with the error data.
      return draw({ ...props, data: errorData });
    }
  }

  const drawLoading = (widgetName: string, { width, height }: Size) =>
    draw({ widgetName, data: errorData, settings: initialSettings, width, height, isLoading: true });

  async function renderNewlyAdded({ widgetId, widgetName, width, height }: WidgetInfo) {
    if (!isWidgetName(widgetName, names)) return <EmptyWidget />;
    const fields = { height, width, ...initialSettings };
    // Creates the record if there is none yet, whereas `render` only reads it.
    const settings = await getOrCreateWidgetSettings(String(widgetId), widgetName, fields);
    if (settings) return drawStored(settings, { width, height });
    captureWidgetSettingsNotFoundError({ widgetId, widgetName, context: `renderNewlyAdded${kind}Widget` });
    return <EmptyWidget />;
  }

  async function render({ widgetId, widgetName, width, height }: WidgetInfo) {
    if (!isWidgetName(widgetName, names)) return <EmptyWidget />;
    const settings = await getWidgetSettings(String(widgetId), widgetName);
    if (settings) return drawStored(settings, { width, height });
    const data = { widgetId, widgetName, context: `render${kind}Widget` };
    // An update without a record leaves just a breadcrumb, while for a newly added widget the same
    // is reported as an error.
    addBreadcrumb({ message: 'Widget update attempted for widget without settings', level: 'warning', data });
    return <EmptyWidget />;
  }

  /** The record of a widget that must have one. */
  async function findSettings({ widgetId, widgetName }: WidgetInfo, context: string) {
    // A name that is no widget's at all is passed over without a report. A missing record and one
    // of another kind are each reported in their own way.
    if (!isValidWidgetName(widgetName)) return undefined;
    const settings = await getWidgetSettings(String(widgetId), widgetName);
    if (settings && isWidgetSettings(settings, names)) return settings;
    const capture = settings ? captureWidgetSettingsMismatchError : captureWidgetSettingsNotFoundError;
    capture({ widgetId, widgetName, context });
    return undefined;
  }

  async function handleAdded(event: WidgetTaskEvent) {
    const { widgetId, widgetName, height, width } = event.widgetInfo;
    if (!isWidgetName(widgetName, names)) {
      captureWidgetSettingsMismatchError({ widgetId, widgetName, context: `handle${kind}WidgetAdded` });
      return;
    }
    // Drawn before the fetch, so that the widget isn't blank while the answer is on its way. The
    // second `renderWidget` replaces it.
    event.renderWidget(drawLoading(widgetName, { width, height }));
    trackWidgetAdded({ widgetId: String(widgetId), widgetName, height, width });
    event.renderWidget(await renderNewlyAdded(event.widgetInfo));
  }

  async function handleUpdate({ widgetInfo, renderWidget }: WidgetTaskEvent) {
    renderWidget(await render(widgetInfo));
  }

  async function handleResized(event: WidgetTaskEvent) {
    const { renderWidget, widgetInfo } = event;
    if (drawsLoadingOnResize) renderWidget(drawLoading(widgetInfo.widgetName, widgetInfo));
    // The full redraw also stores the new size, through `load`.
    await handleUpdate(event);
  }

  async function handleDeleted({ widgetInfo }: WidgetTaskEvent) {
    const settings = await findSettings(widgetInfo, `handle${kind}WidgetDeleted`);
    if (!settings) return;
    const { widgetId, widgetName } = settings;
    // The record is read and tracked before it is deleted, as the event carries the choice stored
    // in it.
    trackWidgetRemoved({ widgetId, widgetName, [choice]: settings[choice] });
    await deleteWidgetSettings(widgetId);
  }

  async function handleClick({ widgetInfo, clickAction = '', clickActionData }: WidgetTaskEvent) {
    const context = `handle${kind}WidgetClick`;
    // Comes first for every tap, so even one that merely opens the app does nothing without a
    // valid record.
    const settings = await findSettings(widgetInfo, context);
    if (!settings) return;
    if (clickAction === COMMON_WIDGET_CLICK_ACTIONS.OPEN_QUORVAN_APP) {
      await openQuorvanApp();
      return;
    }

    const { widgetId, widgetName } = settings;
    const path =
      clickAction === COMMON_WIDGET_CLICK_ACTIONS.OPEN_SETTINGS
        ? createWidgetConfigDeepLink(widgetId, widgetName).path
        : getLink({ clickAction, clickActionData, settings });
    // `getLink` gives undefined for an action it doesn't know, and an absent `clickAction` reaches
    // it as an empty string. Such a tap is reported and opens nothing.
    if (path === undefined) {
      addBreadcrumb({ message: 'Unhandled click action', level: 'info', data: { clickAction, clickActionData } });
      captureWidgetUnhandledClickActionError({ widgetId, widgetName, context });
      return;
    }
    const linkUrl = createWidgetDeepLink(path);
    // Tracked before the link is opened, so the press is recorded even if opening it fails.
    trackWidgetPress({ widgetId, widgetName, clickAction, clickActionData, [choice]: settings[choice], linkUrl });
    await widgetOpenUrl(linkUrl);
  }

  return {
    choice,
    drawStored,
    drawLoading,
    render,
    handlers: {
      WIDGET_ADDED: handleAdded,
      WIDGET_UPDATE: handleUpdate,
      WIDGET_RESIZED: handleResized,
      WIDGET_DELETED: handleDeleted,
      WIDGET_CLICK: handleClick,
    },
  };
}
