import { listScores } from '../../creditReport/scores.ts';
import { displayNameOf, loadUser } from '../../household/members.ts';
import { defineTool } from './defineTool.ts';

export const readCreditScores = defineTool({
  name: 'readCreditScores',
  description: "The latest credit score of each member who follows it; isAsker marks the asking member's own.",
  parameters: {},
  describe: () => ({ title: 'Checking your credit score' }),
  async run(scope) {
    const latest = [...Map.groupBy(await listScores(scope), ({ userId }) => userId).values()].flatMap(
      ([score, before]) => (score ? { ...score, before } : []),
    );
    const data = await Promise.all(
      latest.map(async ({ userId, score, reportedOn, before }) => {
        const user = await loadUser(scope, userId);
        return {
          member: user ? displayNameOf(user) : '',
          isAsker: userId === scope.userId,
          score,
          date: reportedOn,
          before: before && { score: before.score, date: before.reportedOn },
        };
      }),
    );
    return { data, blocks: [] };
  },
});
