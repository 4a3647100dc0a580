/*
 * Works out a stage for a Plaid account from the time since its sync began, as a fraction and a
 * text to show in place of the server's coarse state. An effect recomputes the step from the clock
 * at each tick instead of counting ticks, so a late or missed tick does no lasting harm. For other
 * providers and states the result is empty.
 */
import { clamp } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { MS_PER_SECOND } from '@common/constants/time';
import { DataProviderLegacy, ForceRefreshAccountState } from '@common/generated/graphql';
import type { AccountRefreshProgress } from './refreshProgress';

const STAGE_MS = 10 * MS_PER_SECOND;

/**
 * Stages go by index, one for every `STAGE_MS`. The last is reached after 80 seconds and stays,
 * below 1, until the server reports another state.
 */
const STAGES = [
  { percent: 0.25, statusText: 'Checking for updates...' },
  { percent: 0.35, statusText: 'Connecting to your bank...' },
  { percent: 0.45, statusText: 'Requesting account data...' },
  { percent: 0.55, statusText: 'Retrieving transactions...' },
  { percent: 0.65, statusText: 'Syncing balances...' },
  { percent: 0.75, statusText: 'Reviewing account details...' },
  { percent: 0.85, statusText: 'Verifying data...' },
  { percent: 0.9, statusText: 'Finalizing sync...' },
  { percent: 0.95, statusText: 'Almost done...' },
];

type Progress = Pick<AccountRefreshProgress, 'state' | 'startedAt' | 'dataProvider'>;

/** Plaid reports nothing for most of a sync, so its accounts walk through stages by the clock. */
export function useSyntheticSyncProgress({ state, startedAt, dataProvider }: Progress): Partial<(typeof STAGES)[0]> {
  // Once the server reports downloading or a terminal state, its own state takes over again.
  const applies =
    dataProvider === DataProviderLegacy.PLAID &&
    (state === ForceRefreshAccountState.REQUESTING_DATA || state === ForceRefreshAccountState.CONNECTING);
  const [step, setStep] = useState(0);

  useEffect(() => {
    if (!applies) return;
    // Without a start time the stages count from the moment this effect runs.
    const start = startedAt ? Date.parse(startedAt) : Date.now();
    // 25 seconds give floor(2.5) = 2, "Requesting account data...". The clamp covers a start in
    // the future and a sync that outlasts the list.
    const advance = () => setStep(clamp(Math.floor((Date.now() - start) / STAGE_MS), 0, STAGES.length - 1));
    // The interval first fires after 10 seconds; without this call a screen opened in the middle
    // of a sync would show the first stage until then.
    advance();
    const timer = setInterval(advance, STAGE_MS);
    return () => clearInterval(timer);
  }, [applies, startedAt]);

  // `step` keeps its last value when the stages cease to apply, so `applies` has to be checked
  // here as well.
  return (applies && STAGES[step]) || {};
}
