import { features } from './features.ts';
import type { Client } from './testing/client.ts';
import { setUpWatchedServer, type Body } from './testing/watchedServer.ts';

const MAX_STRETCH_MS = 500;
const MAX_GROWTH_MB = 150;

const server = setUpWatchedServer();
let member: Client;

beforeAll(async () => {
  member = await server.createMember();
  await member.graphql('{ me { id } }');
});

const paths = [
  { method: 'POST', path: '/graphql' },
  ...features
    .flatMap(({ routes = [] }) => routes)
    .filter(({ method, thisMachineOnly }) => method !== 'GET' && !thisMachineOnly)
    .map(({ method, path }) => ({ method, path: path.replace(/:\w+/g, 'none') })),
];

const FORM = 'multipart/form-data; boundary=x';
const EMPTY_PART = '--x\r\nContent-Disposition: form-data; name="a"\r\n\r\n\r\n';
const SIGNED_FORM = `--x\r\nContent-Disposition: form-data; name="signature"\r\n\r\nforged\r\n--x--\r\n`;

const bodies: Record<string, Body & { copies?: number }> = {
  large: { type: FORM, text: 'x'.repeat(1_000_000), announced: 40_000_000, copies: 5 },
  'many-parted': { type: FORM, text: `${EMPTY_PART.repeat(150_000)}--x--\r\n` },
  'many-fielded': { type: 'application/x-www-form-urlencoded', text: 'a&'.repeat(30_000), copies: 5 },
  'wrongly signed': { type: FORM, text: SIGNED_FORM, copies: 5 },
};

const sendEverywhere = ({ copies = 1, ...body }: (typeof bodies)[string]) =>
  paths.flatMap((path) => Array.from({ length: copies }, () => server.send(path, body)));

test.each(Object.entries(bodies))('a %s body of a stranger is answered, and holds nobody up', async (_, body) => {
  const before = await server.watch();
  const sent = sendEverywhere(body);
  const answers = await Promise.all(sent.map(({ answer }) => answer));
  expect(answers.filter((answer) => !/^HTTP\/1.1 [24]\d\d /.test(answer))).toEqual([]);
  await member.graphql('{ me { id } }');
  const { stretchMs, memoryMb } = await server.watch();
  expect(stretchMs).toBeLessThan(MAX_STRETCH_MS);
  expect(memoryMb - before.memoryMb).toBeLessThan(MAX_GROWTH_MB);
  for (const { socket } of sent) socket.destroy();
});

test('bodies that strangers hold back keep nobody from being answered', async () => {
  const before = await server.watch();
  const sent = sendEverywhere({ type: FORM, text: 'x'.repeat(60_000), announced: 60_001, copies: 40 });
  const stranger = server.createClient('new');
  const signIn = await stranger.rest('POST', '/auth/login/', { username: 'nobody@example.com', password: 'wrong-1' });
  expect(signIn.status).toBe(400);
  await member.graphql('{ me { id } }');
  const { stretchMs, memoryMb } = await server.watch();
  expect(stretchMs).toBeLessThan(MAX_STRETCH_MS);
  expect(memoryMb - before.memoryMb).toBeLessThan(MAX_GROWTH_MB);
  for (const { socket } of sent) socket.destroy();
});
