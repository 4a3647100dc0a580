import type { ReceiptContent } from '../receipts/reading/parseReceipt.ts';
import type { Client } from './client.ts';
import { createLedger } from './ledger.ts';
import type { setUpTestServer } from './testServer.ts';

/** A picture of one white pixel. */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAIAAACQd1PeAAAADElEQVR4nGP4//8/AAX+Av4N70a4AAAAAElFTkSuQmCC',
  'base64',
);

/** What the receipts of tests say unless they say otherwise. */
export const SHOPPING: ReceiptContent = {
  merchantName: 'GREENLEAF MKT #102',
  date: '2026-03-17',
  items: [
    { title: 'Whole Milk', quantity: 2, price: 350, total: 700 },
    { title: 'Dish Soap', quantity: 1, price: 300, total: 300 },
  ],
  subtotal: 1000,
  tax: 80,
  total: 1080,
};

interface Receipt {
  id: string;
  status: string;
  vendor: string;
  attachments: { originalAssetUrl: string; thumbnailUrl: string; filename: string }[];
  orders: {
    id: string;
    merchantName: string | null;
    date: string | null;
    currency: string | null;
    isCopy: boolean;
    grandTotal: number;
    isTotalGuessed: boolean;
    mayHideAnother: boolean;
    tax: number | null;
    retailLineItems: {
      id: string;
      title: string;
      quantity: number;
      total: number;
      category: { name: string } | null;
    }[];
    retailTransactions: { id: string; transactionUpdateSkipped: boolean; transaction: { id: string } | null }[];
  }[];
}

const JOB = `query ($id: ID!) { retailSync(id: $id) {
  id status vendor
  attachments { originalAssetUrl thumbnailUrl filename }
  orders {
    id merchantName date currency isCopy grandTotal isTotalGuessed mayHideAnother tax
    retailLineItems { id title quantity total category { name } }
    retailTransactions { id transactionUpdateSkipped transaction { id } }
  }
} }`;

/** Puts a file into a job as the app does. */
export function uploadReceipt(client: Client, id: string, content: Buffer = PICTURE) {
  const form = new FormData();
  form.append('payloads_count', '1');
  form.append('metadata_0', JSON.stringify({ payloadType: 'order', contentType: 'image/jpeg' }));
  form.append('payload_0', new Blob([new Uint8Array(content)], { type: 'image/jpeg' }), 'photo-1.jpeg');
  return client.rest('POST', `/retail-sync/${id}/files`, form);
}

/** The ledger's household without its sample receipts. The test file mocks the reader with `read`. */
export async function createReceiptHome(
  server: ReturnType<typeof setUpTestServer>,
  read: jest.Mock<Promise<ReceiptContent[]>, []>,
) {
  const home = await createLedger(server);
  await home.scope.db.deleteFrom('receipt').execute();

  async function createJob() {
    const { retailSync } = await home.mutate('Common_CreateRetailSync', { input: { vendor: 'user_import' } });
    return (retailSync as { id: string }).id;
  }

  const find = async (id: string) => (await home.graphql<{ retailSync: Receipt | null }>(JOB, { id })).retailSync;

  async function look(id: string) {
    const receipt = await find(id);
    if (!receipt) throw new Error('The receipt is gone');
    const [order] = receipt.orders;
    const [charge] = order?.retailTransactions ?? [];
    return { ...receipt, order, charge, matchedId: charge?.transaction?.id ?? null };
  }

  return {
    ...home,
    createJob,
    find,
    look,
    /** Has a receipt read that says this, and gives the job as it is then. */
    async scan(content: Partial<ReceiptContent> = {}) {
      read.mockResolvedValueOnce([{ ...SHOPPING, ...content }]);
      const id = await createJob();
      expect((await uploadReceipt(home, id)).status).toBe(200);
      await home.mutate('Common_StartRetailSync', { syncId: id });
      await server.runJobs();
      return look(id);
    },
  };
}

export type ReceiptHome = Awaited<ReturnType<typeof createReceiptHome>>;
