/*
 * Tells clients which treatment the flags have for them, once over a GET route and continuously
 * over a socket. Both go through readTreatments with a key and a device id, so either way gives
 * the same merged flags.
 */
import type { WebSocket } from 'ws';
import type { Visit } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { publicRoute } from '../frame/rest.ts';
import { migrations } from './tables.ts';
import { FLAGS_CHANGED, readTreatments } from './treatments.ts';

/** Sends all treatments when the socket opens, and again whenever they differ. */
function streamTreatments(socket: WebSocket, { services, unscopedDb }: Visit, { searchParams }: URL) {
  const audience = { key: searchParams.get('key'), deviceId: searchParams.get('device') };
  let lastMessage = '';
  const push = () => {
    readTreatments(services, unscopedDb, audience).then(
      (flags) => {
        const message = JSON.stringify({ flags });
        // FLAGS_CHANGED names no audience, so a change for one household makes the sockets of
        // others read again too. Comparing the text keeps those quiet.
        if (message !== lastMessage) socket.send(message);
        lastMessage = message;
      },
      () => socket.close(1011),
    );
  };
  // Listening starts before the first read, so that a change made during it isn't missed. Taking
  // it off again needs this same function.
  services.events.on(FLAGS_CHANGED, push);
  socket.on('close', () => services.events.off(FLAGS_CHANGED, push));
  push();
}

/** Stands in for the flag service. */
export const flags: Feature = {
  name: 'flags',
  migrations,
  sharedTables: ['flag'],
  flags: { 'force-version-update': { treatment: 'off' } },
  routes: [
    publicRoute('GET', '/flags/sdk/api', async ({ services, unscopedDb, deviceId }, { query }) => ({
      flags: await readTreatments(services, unscopedDb, {
        key: query.get('key'),
        deviceId: query.get('device') ?? deviceId,
      }),
    })),
    // Impressions are taken and dropped: nothing here analyses experiments.
    publicRoute('POST', '/flags/events/api', () => undefined),
  ],
  sockets: { '/flags/streaming': streamTreatments },
};
