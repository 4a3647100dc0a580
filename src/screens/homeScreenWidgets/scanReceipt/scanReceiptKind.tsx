/*
 * Defines how the receipt widget is drawn and how it answers Android's widget events. Drawing
 * needs only the widget's size, so adding, updating and resizing share one path that fetches
 * nothing. Adding also stores a settings record, which removal deletes, and a click opens the app
 * through a link.
 */
import { appScheme } from '@/platform/appInfo';
import { NAVIGATION_PATHS } from '@common/constants/navigation';
import type { WidgetInfo, WidgetKind, WidgetTaskEvent } from '../types';
import { trackWidgetAdded, trackWidgetPress, trackWidgetRemoved } from '../widgetEvents';
import { widgetOpenUrl } from '../widgetLinks';
import { deleteWidgetSettings, getOrCreateWidgetSettings } from '../widgetSettings';
import { SCAN_RECEIPT_WIDGET_CLICK_ACTIONS, ScanReceiptWidget } from './ScanReceiptWidget';

/**
 * The query is appended as it stands, so the path must not have one of its own.
 */
const toLink = (path: string) => `${appScheme}://${path}?source=widget&widgetName=ScanReceipt`;

const LINKS: Partial<Record<string, string>> = {
  [SCAN_RECEIPT_WIDGET_CLICK_ACTIONS.OPEN_SCAN_RECEIPT]: toLink(NAVIGATION_PATHS.SCAN_RECEIPT),
  [SCAN_RECEIPT_WIDGET_CLICK_ACTIONS.OPEN_UPLOAD_RECEIPT]: toLink(NAVIGATION_PATHS.UPLOAD_RECEIPT),
};

const draw = ({ width, height }: Pick<WidgetInfo, 'width' | 'height'>) => (
  <ScanReceiptWidget width={width} height={height} />
);

/**
 * Drawing is synchronous; the resolved promise is there because handlers are awaited.
 */
function drawAgain({ widgetInfo, renderWidget }: WidgetTaskEvent) {
  renderWidget(draw(widgetInfo));
  return Promise.resolve();
}

/**
 * The id is a string in tracking and in the settings, so it is converted in one place.
 */
const identify = ({ widgetId, widgetName }: WidgetInfo) => ({ widgetId: String(widgetId), widgetName });

/** It shows no data, so it looks and works the same whether anyone is signed in or not. */
export const scanReceiptWidget: WidgetKind = {
  render: (widgetInfo) => Promise.resolve(draw(widgetInfo)),
  handlers: {
    // The widget is drawn first, so it doesn't stay blank while its record is being stored.
    async WIDGET_ADDED(event) {
      await drawAgain(event);
      const { height, width } = event.widgetInfo;
      const identity = identify(event.widgetInfo);
      trackWidgetAdded({ ...identity, height, width });
      // With a record, the widget is among those that the app redraws.
      await getOrCreateWidgetSettings(identity.widgetId, 'ScanReceipt', { height, width });
    },
    WIDGET_UPDATE: drawAgain,
    WIDGET_RESIZED: drawAgain,
    // Must use the same string id as on adding, or the record would remain.
    async WIDGET_DELETED({ widgetInfo }) {
      trackWidgetRemoved(identify(widgetInfo));
      await deleteWidgetSettings(String(widgetInfo.widgetId));
    },
    // A click without an action, or with an unknown one, is neither tracked nor opened.
    async WIDGET_CLICK({ widgetInfo, clickAction = '' }) {
      const linkUrl = LINKS[clickAction];
      if (!linkUrl) return;
      trackWidgetPress({ ...identify(widgetInfo), linkUrl });
      await widgetOpenUrl(linkUrl);
    },
  },
};
