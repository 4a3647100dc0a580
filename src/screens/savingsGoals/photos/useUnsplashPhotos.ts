import { useEffect, useState } from 'react';
import { logAPIError } from '@/lib/errors/reporting';
import { unsplash, type Photo } from './photoService';

/** The photos for a search, or the service's own choice without one. A failed search leaves the earlier ones. */
export function useUnsplashPhotos(query: string, perPage = 20) {
  const [photos, setPhotos] = useState<readonly Photo[]>([]);
  const [loadedQuery, setLoadedQuery] = useState<string>();

  useEffect(() => {
    let isLatest = true;
    const load = async () =>
      query
        ? (await unsplash.searchPhotos({ query, per_page: perPage }))?.results
        : await unsplash.listPhotos({ per_page: perPage });
    load()
      .then((found) => {
        if (isLatest) setPhotos(found ?? []);
      }, logAPIError)
      .finally(() => {
        if (isLatest) setLoadedQuery(query);
      });
    return () => {
      isLatest = false;
    };
  }, [query, perPage]);

  return { photos, loading: loadedQuery !== query };
}
