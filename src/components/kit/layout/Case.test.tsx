/*
 * Checks which `Case` a `Switch` draws, that text between cases stays, and that a later condition
 * is not asked once one has matched.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Case, Switch } from './Case';

// In the first row `first` drops out, the bar stays and `second` matches before the default is
// reached.
test.each([
  [false, true, '|second'],
  [true, true, 'first|'],
  [false, false, '|default'],
])('cases %s and %s draw %j', async (first, second, drawn) => {
  const askSecond = jest.fn(() => second);
  await render(
    <Text>
      <Switch>
        <Case when={first}>first</Case>|<Case when={askSecond}>{() => 'second'}</Case>
        <Case default>default</Case>
      </Switch>
    </Text>,
  );
  expect(screen.getByText(drawn)).toBeOnTheScreen();
  expect(askSecond).toHaveBeenCalledTimes(first ? 0 : 1);
});
