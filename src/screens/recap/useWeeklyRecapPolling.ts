import { useApolloClient } from '@apollo/client/react';
import { noop } from 'es-toolkit';
import { useEffect, useEffectEvent, useRef } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { useDispatch, useSelector } from '@/state/hooks';
import { getRecapIsLoading } from '@/state/recap/selectors';
import { receiveRecap, receiveRecapError, type WeeklyRecap } from '@/state/recap/slice';
import { WeeklyRecapEventNames } from '@common/constants/analytics';
import { Common_GetWeeklyRecapDocument } from '@common/generated/graphql';
import { calculateRecapDateRange } from './recapWeek';
import { FROM_TOAST, isRecapInFront, useOpenRecap } from './useOpenRecap';

const INTERVAL_MS = 2000;
const TIMEOUT_MS = 30_000;

interface Poll {
  ask: () => Promise<WeeklyRecap | null | undefined>;
  onData: (recap: WeeklyRecap) => void;
  onError: (error: Error) => void;
}

/** Asks until the recap is there, also after a failure, which may pass. Gives the function that ends it early. */
function startPolling({ ask, onData, onError }: Poll) {
  let isOver = false;
  const look = () =>
    ask().then(
      (recap) => {
        if (isOver || !recap?.id) return;
        stop();
        onData(recap);
      },
      (error: Error) => {
        if (!isOver) onError(error);
      },
    );
  const interval = setInterval(() => void look(), INTERVAL_MS);
  const timeout = setTimeout(() => {
    stop();
    onError(new Error('Weekly recap generation timed out.'));
  }, TIMEOUT_MS);
  function stop() {
    isOver = true;
    clearInterval(interval);
    clearTimeout(timeout);
  }
  void look();
  return stop;
}

/** Waits for the recap whenever one is being made, and says when it is ready, whichever screen is in front. */
export function useWeeklyRecapPolling() {
  const client = useApolloClient();
  const dispatch = useDispatch();
  const openRecap = useOpenRecap();
  const toast = useToast(QelToast);
  const isAwaited = useSelector(getRecapIsLoading);
  const stop = useRef(noop);

  function view() {
    toast.close();
    openRecap(FROM_TOAST);
  }

  const start = useEffectEvent(() => {
    // An app that stays open for days asks for the week that is last by now.
    const variables = calculateRecapDateRange();
    stop.current();
    stop.current = startPolling({
      ask: async () => {
        const { data } = await client.query({
          query: Common_GetWeeklyRecapDocument,
          variables,
          fetchPolicy: 'no-cache',
        });
        return data?.recap;
      },
      onData(recap) {
        dispatch(receiveRecap(recap));
        if (isRecapInFront()) return;
        track(WeeklyRecapEventNames.RecapReadyToastSent);
        toast.open({ title: 'Your Weekly Recap is ready!', actions: [{ text: 'View', onPress: view }] });
      },
      onError: ({ message }) => dispatch(receiveRecapError(message)),
    });
  });

  useEffect(() => {
    if (isAwaited) start();
  }, [isAwaited]);

  useEffect(() => () => stop.current(), []);
}
