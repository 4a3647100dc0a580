/*
 * Renders the insight screen against a fake server and checks which status changes a series of
 * step presses sends. The server's status lives in a variable that the mutation writes and the
 * query reads, so a reload sees the last change.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  Common_GetFinancialInsightDocument,
  Common_UpdateFinancialInsightStatusDocument,
  InsightStatusEnum,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { InsightDetailScreen } from './InsightDetailScreen';

const { NEW, COMPLETED, REOPENED, IN_PROGRESS } = InsightStatusEnum;

/** An insight with two steps, on a server that keeps its status. */
async function showInsight(initialStatus: InsightStatusEnum) {
  let status = initialStatus;
  const app = await renderWithApp(<InsightDetailScreen insightId="1" />, {
    answers: [
      answer(Common_GetFinancialInsightDocument, () => ({
        financialInsight: {
          id: '1',
          status,
          actions: [{ order: 1, merchantPlaybook: { diySteps: [{ title: 'Look' }, { title: 'Switch' }] } }],
        },
      })),
      answer(Common_UpdateFinancialInsightStatusDocument, ({ input }) => {
        status = input.status;
        return { updateFinancialInsightStatus: { errors: null, financialInsight: { id: '1', status } } };
      }),
    ],
  });
  // Returned as a function, so that `waitFor` can read the requests anew on each try.
  return () => app.requestsOf(Common_UpdateFinancialInsightStatusDocument).map(({ input }) => input.status);
}

const step = (name: string) => screen.getByRole('checkbox', { name });

test('a step that is unchecked and at once checked again leaves a completed insight completed', async () => {
  const listSent = await showInsight(COMPLETED);
  expect(await screen.findByRole('checkbox', { name: 'Look' })).toBeChecked();
  // The second press doesn't wait for the first change to be sent, yet both have to arrive, in
  // this order.
  await fireEvent.press(step('Switch'));
  await fireEvent.press(step('Switch'));
  await waitFor(() => expect(listSent()).toEqual([REOPENED, COMPLETED]));
  expect(step('Switch')).toBeChecked();
});

test('checked steps bring an insight on its way, to its end and back', async () => {
  const listSent = await showInsight(NEW);
  await screen.findByText('0 of 2 done');
  // One of two checked gives IN_PROGRESS, both give COMPLETED, one unchecked gives REOPENED, and
  // none left gives NEW.
  for (const name of ['Look', 'Switch', 'Look', 'Switch']) await fireEvent.press(step(name));
  await waitFor(() => expect(listSent()).toEqual([IN_PROGRESS, COMPLETED, REOPENED, NEW]));
  expect(step('Look')).not.toBeChecked();
});
