/*
 * Reads where an opened statement file is to be imported, undefined while no intent is set.
 */
import type { RootState } from '../types';

export const getAppleCardIntent = (state: RootState) => state.statements.appleCardIntent;
