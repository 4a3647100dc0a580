/*
 * Joins the parts of this folder into one feature: its migrations, sample data, job, public route
 * and resolvers, and what happens when a member leaves. The resolvers do little themselves: they
 * unpack the input, call the function that does the work and wrap its result in the shape the
 * schema asks for. A refusal thrown in that work passes through them, so the lines after an
 * awaited call run only if it succeeded.
 */
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { json, publicRoute } from '../frame/rest.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationCreateFeedbackEventArgs,
  MutationCreateInstitutionIssueReportArgs,
  MutationDeleteCredentialArgs,
  MutationDisableCredentialAndDeleteFromDataProviderArgs,
  MutationRequestInstitutionArgs,
} from '../generated/resolvers.ts';
import { loadCredential, loadInstitution, readPublicInstitution } from '../institutions/institutions.ts';
import { deleteConnection, disableConnection } from './endings.ts';
import { addFeedback, reportIssues, requestInstitution } from './feedback.ts';
import { listNotices } from './notices.ts';
import { describeHealth } from './ratings.ts';
import { addSampleConnections } from './sample.ts';
import { listConnectionHealth } from './connectionHealth.ts';
import { endFormerLogins, endLoginsOf } from './leaving.ts';
import { migrations } from './tables.ts';

/** How the household's connections do, what members say of them, and how one ends. */
export const connections: Feature = {
  name: 'connections',
  migrations,
  flags: { 'request-new-institution-mobile': { treatment: 'on' } },
  addSample: addSampleConnections,
  jobs: [endFormerLogins],
  onMemberLeaving: endLoginsOf,
  routes: [
    // The status service that the app asks for ratings, which know no household.
    publicRoute('GET', '/api/v1/institutions/:id', async (visit, { params }) => {
      // Reads with the visit alone, as a public route has no household's context to offer.
      const institution = await readPublicInstitution(visit, params.id);
      return institution
        ? { data: describeHealth(institution) }
        : json({ detail: 'This institution could not be found.' }, 404);
    }),
  ],
  resolvers: {
    Query: {
      // The time comes from the context, so the notices follow the server's clock, which tests can
      // move.
      activeInstitutionNotices: (_: unknown, _args: unknown, { now }: Context) => listNotices(now()),
      institutionsStatus: (_: unknown, _args: unknown, context: Context) => listConnectionHealth(context),
    },
    Mutation: {
      // The credential's row stays and is marked as disabled. Asked again, it returns the
      // credential as it is, with its first date.
      disableCredentialAndDeleteFromDataProvider: async (
        _: unknown,
        { input }: MutationDisableCredentialAndDeleteFromDataProviderArgs,
        context: Context,
      ) => ({ credential: await disableConnection(context, input.credentialId) }),
      async deleteCredential(_: unknown, { input }: MutationDeleteCredentialArgs, context: Context) {
        await deleteConnection(context, input.credentialId);
        // Reached only if the deletion went through: an unknown id, or one of another household,
        // throws before this.
        return { deleted: true };
      },
      createFeedbackEvent: async (_: unknown, { input }: MutationCreateFeedbackEventArgs, context: Context) => ({
        feedbackEvent: await addFeedback(context, input),
      }),
      async requestInstitution(_: unknown, { input }: MutationRequestInstitutionArgs, context: Context) {
        // Calls the imported function and not itself, since a method written in this short form
        // binds no name within its body.
        await requestInstitution(context, input);
        return { success: true };
      },
      createInstitutionIssueReport: async (
        _: unknown,
        { input }: MutationCreateInstitutionIssueReportArgs,
        context: Context,
      ) => ({ institutionIssueReport: await reportIssues(context, input) }),
    },
    FeedbackEvent: { updatedAt: ({ createdAt }: Row<'feedbackEvent'>) => createdAt },
    InstitutionIssueReport: {
      // The column holds the list as JSON text, the way reportIssues writes it.
      issues: ({ issues }: Row<'institutionIssueReport'>) => JSON.parse(issues) as string[],
      credential: ({ credentialId }: Row<'institutionIssueReport'>, _: unknown, context: Context) =>
        loadCredential(context, credentialId),
      // The report keeps no institution, so it is found by way of the credential: the id handed
      // over here is the credential's.
      institution: ({ credentialId }: Row<'institutionIssueReport'>, _: unknown, context: Context) =>
        loadInstitution(context, credentialId),
    },
  },
};
