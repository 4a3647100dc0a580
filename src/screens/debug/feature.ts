import type { Feature } from '@/app/feature';
import { addDevelopmentMenu } from './developmentMenu';
import * as routes from './routes';

export const debug = { routes, addListeners: addDevelopmentMenu } satisfies Feature;
