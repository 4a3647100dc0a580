/*
 * Turns a goal's events into day sections and marks where each day and the whole list end, so that
 * a row needn't know its neighbours.
 */
import { makeEventGroups } from '@common/lib/savingsGoals/events';
import type { FullGoalEvent, GoalEvent } from './eventContent';

export interface EventItem {
  id: string;
  event: GoalEvent;
  isLastOfDay: boolean;
  isLast: boolean;
}

/** The events as the list takes them: one section for each day. */
export function getEventSections(events: readonly FullGoalEvent[]) {
  const groups = makeEventGroups(events);
  return groups.map(({ date, dailyTotal, events: dayEvents }, day) => ({
    key: date,
    dailyTotal,
    isFirst: day === 0,
    data: dayEvents.map((event, index): EventItem => {
      // With two days of two events each, isLastOfDay holds for index 1 of both days, isLast for
      // that of the second alone.
      const isLastOfDay = index === dayEvents.length - 1;
      return { id: event.id, event, isLastOfDay, isLast: isLastOfDay && day === groups.length - 1 };
    }),
  }));
}

export type EventSection = ReturnType<typeof getEventSections>[number];
