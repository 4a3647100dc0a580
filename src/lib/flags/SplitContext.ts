import { createContext } from 'react';

/** `config` is the configuration's JSON text. */
export type ServiceTreatment = { treatment: string; config?: string | null };

/** What is known of one key's flags at one moment. */
export type FlagSnapshot = {
  status: 'initializing' | 'ready' | 'timedOut';
  treatments: Partial<Record<string, ServiceTreatment>>;
};

export const INITIAL_SNAPSHOT: FlagSnapshot = { status: 'initializing', treatments: {} };

type FlagSource = {
  /** The flags of the current user, and those of the device for reads that must not change at sign-in. */
  user: FlagSnapshot;
  anonymous: FlagSnapshot;
  /** Hears which flags were read, and from which of the two. */
  onEvaluate?: (names: readonly string[], source: FlagSnapshot) => void;
};

export const SplitContext = createContext<FlagSource>({ user: INITIAL_SNAPSHOT, anonymous: INITIAL_SNAPSHOT });
