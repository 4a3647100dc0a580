/*
 * Turns a search text into server options. The text is debounced first; a settled text or a retry
 * then starts a request, and its answer is stored with the search it belongs to. Loading and
 * failure are derived from that pair.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { logAPIError } from '@/lib/errors/reporting';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { TYPEAHEAD_DEBOUNCE_TIME_MS } from '@common/constants/time';
import type { ListOptions } from './options';

export type FetchOptions = (search: string) => Promise<ListOptions>;

/** The options that the server finds for a search. The last answer stays while the next one loads. */
export function useFetchedOptions(fetchOptions: FetchOptions | undefined, search: string) {
  const settledSearch = useDebounce(search, TYPEAHEAD_DEBOUNCE_TIME_MS);
  const [attempt, setAttempt] = useState(0);
  const [answer, setAnswer] = useState<{ search: string; options?: ListOptions }>();
  const fetch = useEffectEvent(() => fetchOptions?.(settledSearch));

  useEffect(() => {
    let isCurrent = true;
    fetch()?.then(
      (options) => isCurrent && setAnswer({ search: settledSearch, options }),
      (error: unknown) => {
        logAPIError(error);
        if (isCurrent) setAnswer({ search: settledSearch });
      },
    );
    return () => {
      // A late answer to an older search must not replace a newer one.
      isCurrent = false;
    };
  }, [settledSearch, attempt]);

  // Compared with the live `search`, not the settled one, so loading begins with the first
  // keystroke instead of after the debounce.
  const isLoading = Boolean(fetchOptions) && answer?.search !== search;
  return {
    options: answer?.options,
    isLoading,
    hasFailed: Boolean(answer && !answer.options && !isLoading),
    retry() {
      setAnswer(undefined);
      setAttempt(attempt + 1);
    },
  };
}
