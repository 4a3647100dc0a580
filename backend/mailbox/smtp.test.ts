/*
 * Sends a mail through a real SMTP server on this machine, then takes that server away to see the
 * mail land in the mailbox. `startSmtpServer` collects what arrives, and the same sender serves
 * both halves of the test, so the order matters: the second half needs the server closed.
 */
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { SMTPServer } from 'smtp-server';
import { createMailbox } from '../frame/mailbox.ts';
import { createSmtpSender } from './smtp.ts';

/**
 * The line break in the subject would start a `Bcc` header if it went out unchanged. The test
 * expects one recipient all the same.
 */
const MAIL = { to: 'robin@example.com', subject: 'Your code\r\nBcc: eve@example.com', text: 'It is', code: '123456' };

async function startSmtpServer() {
  const received: { recipients: string[]; text: string }[] = [];
  const server = new SMTPServer({
    authOptional: true,
    disabledCommands: ['STARTTLS'],
    // The message counts as received only when its stream has ended. `done` then lets the server
    // confirm it, and without that `send` would go on waiting.
    onData(stream, { envelope }, done) {
      let text = '';
      stream.on('data', (chunk) => (text += String(chunk)));
      stream.on('end', () => {
        received.push({ recipients: envelope.rcptTo.map(({ address }) => address), text });
        done();
      });
    },
  });
  // Port 0 lets the system pick a free one. The number is known only once the server listens,
  // hence the wait before `address()`.
  const listener = server.listen(0, '127.0.0.1');
  await once(listener, 'listening');
  return { server, received, port: (listener.address() as AddressInfo).port };
}

test('a mail goes out to its one recipient, and stays in the mailbox when the mail server takes none', async () => {
  const { server, received, port } = await startSmtpServer();
  const send = createSmtpSender({ url: `smtp://127.0.0.1:${port}`, from: 'Quorvan <home@example.com>' });
  await send(MAIL);
  expect(received).toEqual([{ recipients: [MAIL.to], text: expect.stringContaining('123456') }]);
  // From here on nothing listens on that port, so the next attempt to send fails.
  await new Promise<void>((resolve) => server.close(() => resolve()));

  jest.spyOn(console, 'error').mockImplementation();
  const mailbox = createMailbox(send);
  mailbox.deliver(MAIL);
  // `deliver` returns before the attempt has failed, so the test looks again every 20 ms until the
  // mail turns up.
  while (mailbox.list().length === 0) await new Promise((resolve) => setTimeout(resolve, 20));
  expect(mailbox.list()).toMatchObject([{ ...MAIL, isUndelivered: true }]);
});
