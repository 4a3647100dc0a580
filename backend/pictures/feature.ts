import { upperFirst } from 'es-toolkit';
import type { Visit } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { json, publicRoute, type RestRequest } from '../frame/rest.ts';
import { findDrawings, readDrawing } from './drawings.ts';
import { readIllustration } from './illustrations.ts';
import { pictureUrl, PICTURES_PATH } from './pictures.ts';

const DEFAULT_PAGE_SIZE = 10;

function sendPicture(_: Visit, { params }: RestRequest) {
  const { file = '' } = params;
  const svg = readIllustration(file) ?? readDrawing(file.replace(/\.svg$/, ''));
  if (!svg) return json({ detail: 'This file could not be found.' }, 404);
  return new Response(svg, { headers: { 'content-type': 'image/svg+xml', 'cache-control': 'public, max-age=86400' } });
}

/** One page of drawings in the form in which a photo service lists its photos. */
function listPhotos(visit: Visit, { query }: RestRequest) {
  const pageSize = Number(query.get('per_page')) || DEFAULT_PAGE_SIZE;
  return findDrawings(query.get('query') ?? '')
    .slice(0, pageSize)
    .map((name) => {
      const url = pictureUrl(visit, `${PICTURES_PATH}/${name}.svg?drawing`);
      return {
        id: name,
        urls: { small: url, raw: url },
        // Nobody took it, so the caption says what it shows.
        user: { name: upperFirst(name.replaceAll('-', ' ')) },
        links: { download_location: `${visit.baseUrl}/photo-service/photos/${name}/download` },
      };
    });
}

/** The drawings for goals and for explaining screens. As a library to search, they stand in for a photo service. */
export const pictures: Feature = {
  name: 'pictures',
  routes: [
    publicRoute('GET', `${PICTURES_PATH}/:file`, sendPicture),
    publicRoute('GET', '/photo-service/photos', listPhotos),
    publicRoute('GET', '/photo-service/search/photos', (visit, request) => ({ results: listPhotos(visit, request) })),
    publicRoute('GET', '/photo-service/photos/:id/download', () => ({})),
  ],
};
