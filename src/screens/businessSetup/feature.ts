import type { Feature } from '@/app/feature';
import * as routes from './routes';

/** Where businesses are set up, edited and given their accounts. */
export const businessSetup = { routes } satisfies Feature;
