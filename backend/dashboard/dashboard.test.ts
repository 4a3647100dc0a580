import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const half = { layout: [['net_worth', 'from_the_future']], widgets: { net_worth: { enabled: true, extra: [1] } } };

test('the configuration is null until one is stored, then comes back whole', async () => {
  const home = await server.createHousehold();
  const read = async () => (await home.graphql('GetDashboardConfig')).myHousehold?.preferences?.dashboardConfig;
  expect(await read()).toBeNull();
  const config = { web: { layout: [[], []], widgets: {} }, mobile: half };
  await home.graphql('Common_UpdateDashboardConfig', { input: JSON.stringify(config) });
  expect(await read()).toEqual(config);
});

test.each([
  '{oops',
  'null',
  JSON.stringify({ mobile: half }),
  JSON.stringify({ web: half, mobile: { layout: half.layout } }),
  JSON.stringify({ web: half, mobile: { ...half, layout: ['net_worth'] } }),
])('%s is refused', async (input) => {
  const home = await server.createHousehold();
  expect(await home.graphql('Common_UpdateDashboardConfig', { input })).toMatchObject({
    updateDashboardConfig: { errors: { message: expect.stringContaining('layout and widgets') } },
  });
});

test('two members who arrange it at the same time keep what each has changed', async () => {
  const home = await server.createHousehold();
  const update = (config: object) => home.graphql('Common_UpdateDashboardConfig', { input: JSON.stringify(config) });
  await update({ web: half, mobile: half });
  await update({ web: { layout: [[]] }, mobile: { widgets: { advice: { enabled: false } } } });
  await update({ mobile: { widgets: { net_worth: { enabled: false } } } });
  expect((await home.graphql('GetDashboardConfig')).myHousehold?.preferences?.dashboardConfig).toEqual({
    web: { ...half, layout: [[]] },
    mobile: { ...half, widgets: { advice: { enabled: false }, net_worth: { enabled: false } } },
  });
});
