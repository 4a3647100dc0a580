/*
 * Sample merchants and a ready answer to the merchants query, for use in place of a server. The
 * answer is tied to the variables of an unsearched first page.
 */
import { mockAnswer } from '@common/mocks/answerDocument';
import { MerchantOrdering } from '@common/generated/graphql';
import { GET_MERCHANTS_QUERY } from './documents';

const NAMES = ['Amazon', 'Whole Foods', 'Netflix', 'Shell', 'Starbucks', 'Spotify'];

/**
 * Counts are paired with NAMES by position, so Amazon gets 142 and Spotify 12. A seventh name
 * would get 0 until a count is added.
 */
export const SAMPLE_MERCHANTS = NAMES.map((name, index) => ({
  id: `merchant-${index + 1}`,
  name,
  transactionCount: [142, 88, 36, 27, 19, 12][index] ?? 0,
  logoUrl: null,
}));

/** The first page of the list as it opens. */
export const merchantsAnswer = (merchants: typeof SAMPLE_MERCHANTS, merchantCount = merchants.length) =>
  mockAnswer(
    GET_MERCHANTS_QUERY,
    { merchants, merchantCount },
    { variables: { search: '', orderBy: MerchantOrdering.TRANSACTION_COUNT, limit: 20, offset: 0 } },
  );
