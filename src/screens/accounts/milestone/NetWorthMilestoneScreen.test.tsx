/*
 * Checks when the milestone screen shows its card and when it closes itself, with the experiment
 * flag and the server's answers supplied by the render helper.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { sampleEventData } from './milestone.fixtures';
import { GET_MILESTONE_ACTIVITY, NetWorthMilestoneScreen } from './NetWorthMilestoneScreen';

const FLAG = 'exp-milestone-sharing-mobile';
const eventData = sampleEventData('dollar');

test('shows the event that it is given without asking for it', async () => {
  const { requestsOf, close } = await renderWithApp(<NetWorthMilestoneScreen activityId="1" eventData={eventData} />, {
    flags: { [FLAG]: 'va' },
  });
  expect(await screen.findByText('Your net worth just crossed $100,000')).toBeOnTheScreen();
  // Event data that parses must skip the query altogether.
  expect(requestsOf(GET_MILESTONE_ACTIVITY)).toHaveLength(0);
  expect(close).not.toHaveBeenCalled();
});

// Each row has a ground of its own for closing: the first answers with a valid milestone, so only
// the flag can cause it.
test.each([
  ['outside the experiment', 'ca', { activityEvent: { eventData } }],
  ['for an event that is no milestone', 'VA', { activityEvent: { eventData: { type: 'other' } } }],
  ['when the request fails', 'VA', new Error('Offline')],
])('closes %s', async (_case, treatment, result) => {
  const { close } = await renderWithApp(<NetWorthMilestoneScreen activityId="1" />, {
    flags: { [FLAG]: treatment },
    answers: [answer(GET_MILESTONE_ACTIVITY, result)],
  });
  // Exactly once, since a second call would go back one screen too far.
  await waitFor(() => expect(close).toHaveBeenCalledTimes(1));
  expect(screen.queryByText('NET WORTH MILESTONE')).toBeNull();
});
