/*
 * Checks that the resting style already has full opacity, so the content doesn't depend on a timer
 * to become visible.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FadeInView } from './FadeInView';

test('content is in sight without a script that brings it there', async () => {
  jest.useFakeTimers();
  await render(
    <FadeInView startTranslateY={8}>
      <Text>Last week</Text>
    </FadeInView>,
  );
  expect(screen.getByText('Last week').parent).toHaveStyle({ opacity: 1 });
});
