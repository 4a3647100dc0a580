/*
 * Checks both dashboard messages through the flags that fill them, from the configuration's text
 * to the opened link and the recorded event. Each test renders within the app's providers and a
 * fixed set of flags.
 */
import { screen, userEvent } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { analyticsMessages } from '@/lib/analytics/pipeline';
import { FixedFlagsProvider } from '@/lib/flags/FixedFlagsProvider';
import { openURL } from '@/lib/links/openURL';
import { renderWithApp } from '@test/renderWithApp';
import { InlineInAppMessage } from './InlineInAppMessage';
import { OutageBanner } from './OutageBanner';

// Replaces the module by a mock, so a press opens nothing and the call can be inspected.
jest.mock('@/lib/links/openURL');

const LINK = 'https://example.com/status';

/**
 * The configuration is passed as JSON text, so the parsing is covered as well. Keys whose value is
 * undefined drop out on the way.
 */
const renderWithFlag = (element: ReactElement, name: string, config: object) =>
  renderWithApp(
    <FixedFlagsProvider flags={{ [name]: { treatment: 'on', config: JSON.stringify(config) } }}>
      {element}
    </FixedFlagsProvider>,
  );

test('the outage banner opens its link', async () => {
  await renderWithFlag(<OutageBanner />, 'show-outage-banner', { message: 'Slow today', link: LINK });
  await userEvent.press(screen.getByRole('button', { name: 'Learn more' }));
  expect(openURL).toHaveBeenLastCalledWith(LINK);
});

// The cases are a missing message, an empty one and one that isn't a text. A valid link is given
// each time, so the absence of its button shows that the whole banner is gone.
test.each([undefined, '', { text: 'Slow today' }])('there is no banner for the message %j', async (message) => {
  await renderWithFlag(<OutageBanner />, 'show-outage-banner', { message, link: LINK });
  expect(screen.queryByText('Learn more')).toBeNull();
});

test("an inline message's action is followed and recorded", async () => {
  const config = { message: 'Tags are here', actionName: 'Try them', actionValue: 'https://example.com/tags' };
  await renderWithFlag(<InlineInAppMessage />, 'dashboard-inline-message', config);
  // Drops what rendering may have recorded, so that only the press is left to look at.
  analyticsMessages.clear();
  await userEvent.press(screen.getByRole('button', { name: 'Try them' }));
  expect(openURL).toHaveBeenLastCalledWith(config.actionValue);
  // An array has to match in length too, so this also proves that the press was recorded exactly
  // once. The configuration's keys are the names of the event's properties.
  expect(analyticsMessages.getRecent()).toMatchObject([{ properties: config }]);
});
