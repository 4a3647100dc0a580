import type { Visit } from '../frame/context.ts';
import { markup, page } from '../frame/page.ts';
import { json, publicRoute, type RestRequest } from '../frame/rest.ts';
import { findTicket, readTicket, TICKETS_PATH } from './tickets.ts';

/** What a browser may draw in its place. Anything else, which could run a script, is only saved. */
const SHOWN_TYPES = ['image/png', 'image/jpeg', 'image/gif', 'image/webp'];

async function showTicket(visit: Visit, { params: { token } }: RestRequest) {
  const ticket = await findTicket(visit, token);
  if (!ticket) {
    return page('This ticket is gone', markup`<p>Its household may have been deleted.</p>`, { status: 404 });
  }
  const { title, facts, files } = await readTicket(visit.unscopedDb, visit.services, ticket);
  const showFile = ({ id, name, contentType }: (typeof files)[number]) => {
    const address = `${TICKETS_PATH}/${token}/files/${id}`;
    const picture = markup`<img src="${address}" alt="${name}" style="display: block; max-width: 100%; margin-top: 8px">`;
    return markup`<article>
      <h2>${name}</h2>
      ${SHOWN_TYPES.includes(contentType) ? picture : undefined}
      <a class="button" href="${address}" download="${name}">Save</a>
    </article>`;
  };

  const answer = page(
    title,
    [
      markup`<article><p style="white-space: pre-line">${ticket.description}</p></article>`,
      markup`<article>${facts.map((fact) => markup`<p class="small">${fact}</p>`)}</article>`,
      files.map(showFile),
    ],
    { layout: 'cards' },
  );
  const policy = answer.headers.get('content-security-policy') ?? '';
  answer.headers.set('content-security-policy', policy.replace('img-src', "img-src 'self'"));
  return answer;
}

async function sendFile(visit: Visit, { params: { token, fileId = '' } }: RestRequest) {
  const ticket = await findTicket(visit, token);
  const file =
    ticket &&
    (await visit.unscopedDb
      .selectFrom('supportTicketFile')
      .selectAll()
      .where('ticketId', '=', ticket.id)
      .where('id', '=', fileId)
      .executeTakeFirst());
  if (!file) return json({ detail: 'This file could not be found.' }, 404);
  const isShown = SHOWN_TYPES.includes(file.contentType);
  return new Response(Buffer.from(file.content), {
    headers: {
      'content-type': isShown ? file.contentType : 'application/octet-stream',
      'content-disposition': `${isShown ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(file.name)}`,
    },
  });
}

/** The page behind the link in a ticket's mail. Whoever has the link may read it. */
export const ticketRoutes = [
  publicRoute('GET', `${TICKETS_PATH}/:token`, showTicket),
  publicRoute('GET', `${TICKETS_PATH}/:token/files/:fileId`, sendFile),
];
