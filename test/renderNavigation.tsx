import { act, render } from '@testing-library/react-native';
import { layer } from '@/navigation/layer/commands';
import { NavigationRoot } from '@/navigation/layer/NavigationRoot';
import { RootDuties } from '@/navigation/roots/rootDuties';
import { passTime } from './passTime';
import { createTestApp, type AppOptions } from './renderWithApp';

/** Longer than any transition. */
const SETTLE_MS = 800;

/** Does something, and lets screens load and transitions end. Needs fake timers. */
export async function settle(action?: () => unknown) {
  await act(async () => void (await action?.()));
  await passTime(SETTLE_MS);
}

/** The real navigation layer in the test app, for tests of bars, roots and links. Needs fake timers. */
export async function renderNavigation(options?: AppOptions) {
  const { wrapper, store, setAnswer, requestsOf } = await createTestApp(options);
  // The test app only records commands; here they are to be carried out.
  for (const command of Object.values(layer)) if (jest.isMockFunction(command)) command.mockRestore();
  const tree = (key: string) => (
    <>
      <NavigationRoot key={key} />
      <RootDuties />
    </>
  );
  const { rerender } = await render(tree('first'), { wrapper });
  await settle();
  return { store, setAnswer, requestsOf, remount: () => rerender(tree('second')) };
}
