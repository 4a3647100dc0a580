/*
 * Feeds bundle addresses to getHouseholdServerUrl through a mocked native module and checks the
 * server address derived from each.
 */
import { TurboModuleRegistry, type TurboModule } from 'react-native';

import { getHouseholdServerUrl } from './householdServer';

test.each([
  ['a phone on the network', 'http://192.168.1.20:8081/index.bundle?platform=ios', 'http://192.168.1.20:8000'],
  ['Android’s emulator', 'http://10.0.2.2:8081/index.bundle?platform=android', 'http://10.0.2.2:8000'],
  ['a release build', 'assets://index.android.bundle', 'http://127.0.0.1:8000'],
])('%s asks the machine that its bundle came from', (_name, scriptURL, expected) => {
  const sourceCode = { getConstants: () => ({ scriptURL }) } as TurboModule;
  jest.spyOn(TurboModuleRegistry, 'get').mockReturnValue(sourceCode);
  expect(getHouseholdServerUrl()).toBe(expected);
});
