import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useReportsTabTitle } from './useReportsTabTitle';

export const reports = { routes, frameDuties: [useReportsTabTitle] } satisfies Feature;
