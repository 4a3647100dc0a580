import { listScores } from '../../creditReport/scores.ts';
import { displayNameOf, loadUser } from '../../household/members.ts';
import { defineTool } from './defineTool.ts';

export const readCreditScores = defineTool({
  name: 'readCreditScores',
  description:
    "The credit scores of each member who follows them, the latest first; isAsker marks the asking member's own.",
  parameters: {},
  describe: () => ({ title: 'Checking your credit score' }),
  async run(scope) {
    const byMember = Map.groupBy(await listScores(scope), ({ userId }) => userId);
    const data = await Promise.all(
      [...byMember].map(async ([userId, scores]) => {
        const user = await loadUser(scope, userId);
        return {
          id: userId,
          member: user ? displayNameOf(user) : '',
          isAsker: userId === scope.userId,
          scores: scores.map(({ score, reportedOn }) => ({ score, date: reportedOn })),
        };
      }),
    );
    return { data, blocks: [] };
  },
});
