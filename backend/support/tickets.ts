import { findSupportAccess } from '../auth/supportAccess.ts';
import type { Context, Scope, Services, Visit } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { found } from '../frame/refusal.ts';
import { hashToken } from '../frame/secrets.ts';
import type { Db, Row } from '../frame/tables.ts';
import { readMe } from '../household/members.ts';
import { findInstitution, loadCredential } from '../institutions/institutions.ts';
import { IMPACTS, listReasons, TOPICS } from './formOptions.ts';
import type { TicketForm } from './ticketForm.ts';

export const TICKETS_PATH = '/support/tickets';

/** Nobody's address: a mail to it stays on the mailbox page. */
const NO_RECIPIENT = 'support@localhost';
/** How many tickets come back to the mailbox page with a new start. */
const KEPT_TICKETS = 100;

const DAY_FORMAT = new Intl.DateTimeFormat('en-US', { dateStyle: 'long' });

type Ticket = Row<'supportTicket'>;

/** What a ticket is about, in a few words. */
const describeTopic = ({ topic, reason }: Ticket) =>
  listReasons(topic).find(({ value }) => value === reason)?.label ?? TOPICS[topic].label;

/** A ticket as whoever answers it reads it, with what holds of its sender now. */
export async function readTicket(db: Db, services: Services, ticket: Ticket) {
  const { id, householdId, userId, email, topic, impact, credentialId, tags, appVersion } = ticket;
  const [sender, access, credential, files] = await Promise.all([
    db
      .selectFrom('user')
      .select('name')
      .where('id', '=', userId ?? '')
      .executeTakeFirst(),
    findSupportAccess({ db, services, now: () => services.controls.now({ householdId }) }, userId ?? ''),
    db
      .selectFrom('credential')
      .leftJoin('plaidInstitution', 'plaidInstitution.id', 'institutionId')
      .select(['institutionId', 'name'])
      .where('credential.id', '=', credentialId ?? '')
      .executeTakeFirst(),
    db
      .selectFrom('supportTicketFile')
      .select(['id', 'name', 'contentType'])
      .where('ticketId', '=', id)
      .orderBy('id')
      .execute(),
  ]);
  const institution = ticket.institutionName ?? findInstitution(credential?.institutionId)?.name ?? credential?.name;
  const facts = [
    `From: ${sender ? `${sender.name}, ${email}` : email}`,
    `Topic: ${TOPICS[topic].label}`,
    impact && `Impact: ${IMPACTS[impact]}`,
    institution && `Institution: ${institution}`,
    tags !== '[]' && `Tags: ${(JSON.parse(tags) as string[]).join(', ')}`,
    appVersion && `App version: ${appVersion}`,
    access &&
      `Support may look into this account until ${DAY_FORMAT.format(new Date(access.expiresAt))}, as the user ${access.userId}.`,
  ];
  return { title: describeTopic(ticket), facts: facts.filter((fact) => typeof fact === 'string'), files };
}

/** Opens the ticket's page. It follows from the ticket's id and the server's key, so that it can be mailed again. */
const tokenOf = ({ secretBox }: Services, ticketId: string) => secretBox.mark(`support ticket ${ticketId}`);

async function writeMail(db: Db, services: Services, ticket: Ticket) {
  const { title, facts, files } = await readTicket(db, services, ticket);
  const { supportEmail } = services.settings;
  const fileNames = files.length > 0 ? [`Files: ${files.map(({ name }) => name).join(', ')}`] : [];
  return {
    to: supportEmail ?? NO_RECIPIENT,
    replyTo: ticket.email,
    subject: `Support: ${title}`,
    text: [`${ticket.description}\n`, ...facts, ...fileNames].join('\n'),
    // The mailbox page is on this server, whose address isn't known before it listens.
    link: `${supportEmail ? services.publicUrl() : ''}${TICKETS_PATH}/${tokenOf(services, ticket.id)}`,
  };
}

/** Keeps a message to support, and mails it to whoever answers. */
export async function createTicket(
  context: Scope & Pick<Context, 'services' | 'sendMail' | 'afterCommit'>,
  wanted: Pick<TicketForm, 'topic' | 'description'> & Partial<TicketForm>,
) {
  const { db, now, services } = context;
  const { topic, description, credentialId, files = [], tags = [] } = wanted;
  const member = await readMe(context);
  if (credentialId) found(await loadCredential(context, credentialId), 'institution');
  const id = newId();
  const ticket = await db
    .insertInto('supportTicket')
    .values({
      id,
      userId: member.id,
      email: member.email,
      topic,
      reason: wanted.reason ?? null,
      impact: wanted.impact ?? null,
      description,
      institutionName: wanted.institutionName ?? null,
      credentialId: credentialId ?? null,
      tags: JSON.stringify(tags),
      appVersion: wanted.appVersion ?? null,
      tokenHash: hashToken(tokenOf(services, id)),
      createdAt: now().toISOString(),
    })
    .returningAll()
    .executeTakeFirstOrThrow();
  for (const { name, contentType, content } of files) {
    const file = { id: newId(), ticketId: id, name, contentType, sizeBytes: content.length, content };
    await db.insertInto('supportTicketFile').values(file).execute();
  }

  const mail = await writeMail(db, services, ticket);
  if (services.settings.supportEmail) context.sendMail(mail);
  else context.afterCommit(() => services.mailbox.keep(mail));
  return ticket;
}

/** Puts the tickets that nobody was mailed back on the mailbox page, which forgets them with each stop. */
export async function showTicketsAgain(services: Services) {
  if (services.settings.supportEmail) return;
  const tickets = await services.database
    .selectFrom('supportTicket')
    .selectAll()
    .orderBy('id', 'desc')
    .limit(KEPT_TICKETS)
    .execute();
  for (const ticket of tickets.reverse()) {
    services.mailbox.keep(await writeMail(services.database, services, ticket), ticket.createdAt);
  }
}

export const findTicket = ({ unscopedDb }: Visit, token = '') =>
  unscopedDb.selectFrom('supportTicket').selectAll().where('tokenHash', '=', hashToken(token)).executeTakeFirst();
