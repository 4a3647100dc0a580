import { number, object, string } from 'yup';
import { createScope, type Visit } from '../frame/context.ts';
import { demoHouseholdRefusal, Refusal } from '../frame/refusal.ts';
import { publicRoute, readBody, type RestRequest } from '../frame/rest.ts';
import { isFresh, isGenuine } from './chatIdentity.ts';
import { chatPage } from './chatPage.ts';
import { limitTickets } from './limit.ts';
import { checkDescription } from './ticketForm.ts';
import { createTicket } from './tickets.ts';

const MESSAGE = object({
  userId: string().required(),
  epoch: number().required(),
  signature: string().required(),
  message: string().required(),
  credentialId: string(),
});

const lapsed = () => new Refusal('This chat has been open for too long. Please close it and open it again.');

/** Turns a message into a ticket of the member whose identity the app has passed to the page. */
async function receiveMessage(visit: Visit, request: RestRequest) {
  const { message, credentialId, ...identity } = readBody(request, MESSAGE);
  const { services, unscopedDb } = visit;
  if (!isGenuine(services, identity)) throw lapsed();
  const member = await unscopedDb
    .selectFrom('user')
    .innerJoin('signIn', 'signIn.userId', 'user.id')
    .innerJoin('household', 'household.id', 'user.householdId')
    .select(['user.id as userId', 'user.householdId', 'user.timezone', 'household.isDemo', 'signIn.accessEndedAt'])
    .where('user.id', '=', identity.userId)
    .executeTakeFirst();
  const now = () => services.controls.now(member ?? {});
  if (!member || !isFresh(identity, member, now())) throw lapsed();
  if (member.isDemo) throw demoHouseholdRefusal();

  const scope = { ...visit, ...createScope({ ...visit, now }, member) };
  await limitTickets(scope);
  const { email } = await createTicket(scope, {
    topic: credentialId ? 'connection_issue' : 'general',
    description: checkDescription(message),
    credentialId,
  });
  return { reply: `Thank you, your message is on its way. Whoever answers writes to ${email}.` };
}

const PATH = '/support/chat';

export const chatRoutes = [
  publicRoute('GET', PATH, ({ services }, { query }) => {
    const theme = query.get('theme');
    return chatPage(services.settings, theme === 'dark' || theme === 'light' ? theme : undefined);
  }),
  publicRoute('POST', PATH, receiveMessage),
];
