/*
 * Checks which address a route's path and props give, and which routes get none.
 */
import { getAddress } from './address';

// Props that the path does not name, such as `source`, leave no trace.
test.each([
  // path, props, address
  ['accounts', { source: 'menu' }, '/accounts'],
  ['goals/:activeTab?', { activeTab: 'a b/c' }, '/goals/a%20b%2Fc'],
  ['goals/:activeTab?', { backButton: true }, '/goals'],
  ['milestones/:activityId', {}, undefined],
  ['password/reset/:token', { token: 'secret' }, undefined],
  [undefined, {}, undefined],
])('%s with %j has the address %s', (path, passProps, address) => {
  expect(getAddress({ routeName: 'Sample', path }, passProps)).toBe(address);
});
