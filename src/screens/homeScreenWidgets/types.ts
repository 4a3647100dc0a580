import type { ReactElement } from 'react';
import type { WidgetInfo, WidgetTaskEvent } from '@/platform/homeScreenWidgetTypes';
import type { WidgetName } from './widgetNames';

export type { WidgetInfo, WidgetTaskEvent };

/** What a widget kind does about each event. Without an entry, the event is ignored. */
type WidgetTaskHandlers = Partial<Record<WidgetTaskEvent['widgetAction'], (event: WidgetTaskEvent) => Promise<void>>>;

/** A widget kind as the task handler and the redraws know it. */
export type WidgetKind = {
  handlers: WidgetTaskHandlers;
  render: (widgetInfo: WidgetInfo) => Promise<ReactElement>;
};

/** What a person chose for one widget, and what its draws have found out. */
export type WidgetChoices = {
  /** The line that a budget widget shows, and its name as last drawn. */
  categoryId?: string;
  categoryName?: string;
  /** The list that a transactions widget shows. */
  filter?: 'mostRecent' | 'needsReview' | 'uncategorized';
  uncategorizedCategoryId?: string;
  /** The ticker that an investments widget compares with. */
  benchmark?: string;
};

/** The stored record of one placed widget, with its size when it was last drawn. */
export type WidgetSettings = WidgetChoices & {
  widgetId: string;
  widgetName: WidgetName;
  createdAt: string;
  updatedAt: string;
  height: number;
  width: number;
};
