/*
 * Hands the routes of the import screens to the app.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';

export const imports = { routes } satisfies Feature;
