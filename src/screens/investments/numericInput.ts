import { groupThousands, replaceNanWithZero } from '@common/lib/numbers';

const NOT_A_DIGIT = /\D/g;

/** Reads the digits alone, the last ones as decimals: "12" is 0.12. `NaN` without digits. */
const parseNumericValue = (text: string, decimals = 2) => parseInt(text.replace(NOT_A_DIGIT, ''), 10) / 10 ** decimals;

export const formatNumericValue = (value: number, decimals = 2) =>
  groupThousands(replaceNanWithZero(value).toFixed(decimals));

/** For a field whose digits are typed from the right: "1", "12" and "123" show 0.01, 0.12 and 1.23. */
export const maskNumericValue = (text: string, { decimalPlaces = 2 } = {}) =>
  formatNumericValue(parseNumericValue(text, decimalPlaces), decimalPlaces);
