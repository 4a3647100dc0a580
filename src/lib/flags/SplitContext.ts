import { createContext } from 'react';

/** `config` is the configuration's JSON text. */
export type ServiceTreatment = { treatment: string; config?: string | null };

/** What is known of one key's flags at one moment. */
export type FlagSnapshot = {
  status: 'initializing' | 'ready' | 'readyFromCache' | 'timedOut';
  treatments: Partial<Record<string, ServiceTreatment>>;
};

export const INITIAL_SNAPSHOT: FlagSnapshot = { status: 'initializing', treatments: {} };

/** The flags of the current user, and those of the device for reads that must not change at sign-in. */
export const SplitContext = createContext({ user: INITIAL_SNAPSHOT, anonymous: INITIAL_SNAPSHOT });
