import type { Feature } from '../frame/feature.ts';
import { migrations } from './tables.ts';

export const accounts: Feature = { name: 'accounts', migrations };
