import { useEffect } from 'react';
import { useDispatch, useSelector } from '@/state/hooks';
import { getShouldShowWeeklyRecapModal } from '@/state/linking/selectors';
import { setShouldShowWeeklyRecapModal } from '@/state/linking/slice';
import { useOpenRecap } from './useOpenRecap';

/** Follows links to the recap once the app is signed in and unlocked. */
export function useRecapRequests() {
  const dispatch = useDispatch();
  const openRecap = useOpenRecap();
  const isRequested = useSelector(getShouldShowWeeklyRecapModal);

  useEffect(() => {
    if (!isRequested) return;
    dispatch(setShouldShowWeeklyRecapModal(false));
    openRecap('link');
  }, [isRequested, dispatch, openRecap]);
}
