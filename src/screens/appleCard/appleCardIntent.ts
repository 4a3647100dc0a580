import { useEffect, useState } from 'react';
import { useDispatch } from '@/state/hooks';
import { setAppleCardIntent, type AppleCardIntent } from '@/state/statements/slice';

export const isCreateAccountIntent = (intent: AppleCardIntent | undefined): intent is { createAccount: true } =>
  !!intent && 'createAccount' in intent;

export const isUseAccountIntent = (intent: AppleCardIntent | undefined): intent is { accountId: string } =>
  !!intent && 'accountId' in intent;

/** While the calling screen is open, a statement that arrives goes where the intent says. Only the first one counts. */
export function useAppleCardIntent(intent: AppleCardIntent | undefined) {
  const dispatch = useDispatch();
  const [first] = useState(intent);
  useEffect(() => {
    dispatch(setAppleCardIntent(first));
    return () => void dispatch(setAppleCardIntent(undefined));
  }, [dispatch, first]);
}
