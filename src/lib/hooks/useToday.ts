import { useSyncExternalStore } from 'react';
import { getTodayISODate } from '@common/lib/dates';
import { followClock } from './clock';

/** The day, as "2024-01-05". What shows it, or this month, is drawn anew when the next one begins. */
export const useToday = () => useSyncExternalStore(followClock, getTodayISODate);
