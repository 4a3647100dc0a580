/*
 * Talks to the photo service over REST. The list, search and download calls share one request
 * helper, which builds the address, adds the key and turns an unsuccessful status into an error
 * for the caller to handle.
 */
import { fetchWithTimeout, isSuccess } from '@/lib/rest/http';
import { settings } from '@/lib/settings';

export interface Photo {
  id: string;
  /** `raw` takes the width that is wanted as a parameter. */
  urls: { small: string; raw: string };
  user: { name: string };
  links: { download_location: string };
}

interface ListParameters {
  per_page?: number;
}

async function request<Body>(url: string, parameters: Record<string, string | number | undefined> = {}) {
  // Leaves out undefined values, which would otherwise be sent as the text "undefined". A per_page
  // of 20 becomes "20".
  const query = Object.entries(parameters).flatMap(([name, value]) =>
    value === undefined ? [] : [[name, `${value}`]],
  );
  // Without parameters the address stays untouched, so a download link that carries its own query
  // keeps it intact.
  const address = query.length > 0 ? `${url}?${new URLSearchParams(query).toString()}` : url;
  const headers = { Authorization: `Client-ID ${settings.photoServiceKey}` };
  const response = await fetchWithTimeout(address, { headers: settings.photoServiceKey ? headers : {} });
  if (!isSuccess(response.status)) throw new Error(`The photo service answered ${response.status}`);
  return (await response.json()) as Body | null;
}

/** The photo search, which the app asks directly. */
export const unsplash = {
  // The spread makes a plain object type, which fits the Record of request; an interface by itself
  // does not.
  listPhotos: (parameters: ListParameters = {}) =>
    request<Photo[]>(`${settings.photoServiceUrl}/photos`, { ...parameters }),
  searchPhotos: (parameters: ListParameters & { query: string }) =>
    request<{ results: Photo[] }>(`${settings.photoServiceUrl}/search/photos`, { ...parameters }),
  /** Has to be told when a photo is taken. */
  trackDownload: ({ links }: Photo) => request(links.download_location),
};
