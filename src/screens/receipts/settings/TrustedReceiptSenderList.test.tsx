/*
 * Checks which ways to hand in a receipt or read a code the sender list offers, depending on
 * whether the server receives and sends mail. renderList stubs both sources, REST for the mailbox
 * and GraphQL for the address and the senders, and returns once the list has loaded. The tests
 * then just look at what is on the screen.
 */
import { screen } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { stubFetch } from '@test/stubFetch';
import { GET_FORWARDING_ADDRESS, GET_TRUSTED_SENDERS } from '../documents';
import { TrustedReceiptSenderList } from './TrustedReceiptSenderList';

const ADDRESS = 'receipts@home.example';

type Server = { receivesMail: boolean; sendsMail: boolean; hasPending?: boolean };

async function renderList({ receivesMail, sendsMail, hasPending }: Server) {
  // A server that sends its mails names no mailbox; one that keeps them names the page to read
  // them on.
  stubFetch(() => ({ body: sendsMail ? {} : { mailbox: '/mailbox' } }));
  await renderWithApp(<TrustedReceiptSenderList />, {
    answers: [
      answer(GET_FORWARDING_ADDRESS, { receivesForwardedReceipts: receivesMail, receiptForwardingAddress: ADDRESS }),
      answer(GET_TRUSTED_SENDERS, {
        trustedReceiptSenders: hasPending ? [{ email: 'kim@example.com', isVerified: false }] : [],
      }),
    ],
    // What a server says of its mails is kept for as long as the app runs.
    state: {
      appSettings: {
        environment: 'custom',
        customBackendEndpoint: `http://${sendsMail ? 'sends' : 'keeps'}-mails.example`,
      },
    },
  });
  // Until all answers are in, the list is a loading area. Without this wait the checks for absent
  // texts would pass whatever the server says.
  await screen.findByText('Trusted senders');
}

test.each([
  // receives mail, sends mail, and then: the address, the note, the way to the mailbox
  [true, true, true, false, false],
  [true, false, true, false, false],
  [false, true, false, true, false],
  [false, false, false, true, true],
])(
  'receiving mail: %s and sending it: %s, a server has an address: %s, a note: %s, a mailbox: %s',
  async (receivesMail, sendsMail, hasAddress, hasNote, hasMailbox) => {
    await renderList({ receivesMail, sendsMail });
    // queryByText gives null for a missing text instead of throwing, so each text becomes true or
    // false, in the order of the last three columns.
    expect(
      [ADDRESS, /^This server receives no mail/, 'Open the mailbox'].map((text) => !!screen.queryByText(text)),
    ).toEqual([hasAddress, hasNote, hasMailbox]);
  },
);

test('a code that waits in the mailbox can be read there', async () => {
  // The same server as in the second row of the table, where no mailbox is offered. The pending
  // sender is all that differs.
  await renderList({ receivesMail: true, sendsMail: false, hasPending: true });
  expect(screen.getByText('Open the mailbox')).toBeOnTheScreen();
});
