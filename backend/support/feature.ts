import { canLetSupportIn, grantSupportAccess } from '../auth/supportAccess.ts';
import { answerRequestOnce } from '../frame/answeredWrites.ts';
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { slowMemberRoute } from '../frame/rest.ts';
import type {
  ContactSupportFormDataReasonsForTopicArgs,
  ContactSupportFormDataRequiredFieldsForReasonArgs,
  QueryRecommendedResolutionLinksArgs,
} from '../generated/resolvers.ts';
import { chatRoutes } from './chat.ts';
import { issueIdentity } from './chatIdentity.ts';
import { listImpacts, listReasons, listRequiredFields, listTopics } from './formOptions.ts';
import { limitTickets } from './limit.ts';
import { recommendResolution } from './resolutions.ts';
import { describeSupport } from './standIn.ts';
import { migrations } from './tables.ts';
import { MAX_FORM_BYTES, readTicketForm } from './ticketForm.ts';
import { ticketRoutes } from './ticketPage.ts';
import { createTicket, showTicketsAgain } from './tickets.ts';

/** Stands in for a support team: whoever runs the server gets the messages. */
export const support: Feature = {
  name: 'support',
  migrations,
  start: showTicketsAgain,
  flags: { 'feat-support-decagon_iss_integration-web_mobile': { treatment: 'on' } },
  routes: [
    slowMemberRoute(
      'POST',
      '/support/create',
      async (transact, request) => {
        const form = readTicketForm(request);
        const ticket = { ...form, files: form.files.map(({ name, content }) => [name, content.length]) };
        return transact((context) =>
          answerRequestOnce(context, request, ticket, async () => {
            await limitTickets(context);
            if (form.grantsAccess && canLetSupportIn(context.services.settings)) await grantSupportAccess(context);
            await createTicket(context, form);
            return { success: true };
          }),
        );
      },
      { maxBodyBytes: MAX_FORM_BYTES },
    ),
    ...ticketRoutes,
    ...chatRoutes,
  ],
  resolvers: {
    Query: {
      contactFormData: () => ({ id: 'contact-support' }),
      decagonToken: (_: unknown, _args: unknown, context: Context) => issueIdentity(context),
      recommendedResolutionLinks: (_: unknown, args: QueryRecommendedResolutionLinksArgs, context: Context) =>
        recommendResolution(context, args),
    },
    ContactSupportFormData: {
      topics: listTopics,
      impacts: listImpacts,
      reasonsForTopic: (_: unknown, { topic }: ContactSupportFormDataReasonsForTopicArgs) => listReasons(topic),
      requiredFieldsForReason: (_: unknown, { reason }: ContactSupportFormDataRequiredFieldsForReasonArgs) =>
        listRequiredFields(reason),
      canSeeAccounts: (_: unknown, _args: unknown, { services }: Context) => canLetSupportIn(services.settings),
      notice: (_: unknown, _args: unknown, { services }: Context) => describeSupport(services.settings),
    },
  },
};
