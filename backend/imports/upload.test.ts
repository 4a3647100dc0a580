import { recognize } from '../../common/rules/statements/reading.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { readImport } from '../testing/importFile.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const FILE = 'Date,Description,Amount\n2026-03-13,Shop,-1.00\n';

test('files that wait have a limit, and one that is checked anew takes the place of the last', async () => {
  const home = await server.createHousehold({ now: '2026-03-18T12:00:00Z' });
  const upload = async (earlier = '') => {
    const form = new FormData();
    form.append('reading', JSON.stringify(recognize(FILE, 2026).reading));
    form.append('earlier', earlier);
    form.append('file', new File([FILE + ' '.repeat(16_000_000)], 'history.csv'));
    return (await home.rest<{ session_key?: string; detail?: string }>('POST', '/statements', form)).body;
  };
  const { session_key: first = '' } = await upload();
  await upload();
  expect((await upload()).detail).toContain('uploaded a lot');
  expect((await upload(first)).session_key).toEqual(expect.any(String));
  await server.runJobs();
  expect(await readImport(home, first)).toBeNull();
  home.advanceClock(HOUR_MS + 1);
  expect((await upload()).session_key).toEqual(expect.any(String));
});
