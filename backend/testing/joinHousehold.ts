import type { UserRecord } from '../auth/userRecord.ts';
import type { Client } from './client.ts';
import type { setUpTestServer } from './testServer.ts';

/** Invites somebody, who joins by the mailed link and signs in; gives their client and id. */
export async function joinHousehold(
  server: ReturnType<typeof setUpTestServer>,
  owner: Client,
  username: string,
  relationshipToOwner = 'partner',
) {
  await owner.graphql('Mobile_InvitePartner', { input: { email: username, relationshipToOwner } });
  const password = 'tide-pool-42';
  const form = new URLSearchParams({ name: 'Robin Lee', password });
  await fetch(server.lastMail(username)?.link ?? '', { method: 'POST', body: form });

  const device = server.newDevice();
  const { body } = await device.rest<UserRecord>('POST', '/auth/login/', { username, password });
  return { ...device.as({ token: body.token }), id: body.id, token: body.token };
}
